#pragma once
#include <memory>

// What the host tells the game. The game derives its own and names it in createApplication().
class Application {
public:
    struct Buffers {
        int red = 8, green = 8, blue = 8, alpha = 8, depth = 24, stencil = 8;
    };

    virtual ~Application() = default;
    virtual Buffers getBuffers() { return {}; }
    virtual bool onLaunch() = 0; // false ends the program
    virtual void onBackground() = 0;
    virtual void onForeground() = 0;
};

std::unique_ptr<Application> createApplication(); // written by the game, called first of all
