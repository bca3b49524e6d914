#pragma once
#include "engine/app/Machine.h"
#include "engine/core/TextMap.h"
#include "engine/node/Stage.h"
#include <memory>

class Application;
struct SilentMachine;

// The whole engine without window, sound, net or waiting: frames pass when the test says so,
// each exactly 1/60 s long. Store and services are empty at first and forgotten at the end;
// both random generators are seeded, and the wall clock follows the frames.
class TestStage {
public:
    struct Options {
        Size design = {1242, 2208};
        Size window = {};             // in pixels; none: the design size
        Machine machine = {};         // what is left null is silent
        std::string assetFolder = {}; // none: the writable folder, a fresh one that goes with the stage
        std::string storeFile = {};   // none: in memory
        int language = 0;
        TextMap<std::string> settings = {};
        Application* application = nullptr; // launched; without one an empty scene runs
    };

    TestStage() : TestStage(Options{}) {}
    explicit TestStage(Options options);
    ~TestStage();

    Scene* scene() const { return stage::scene(); }
    void frames(int count);
    void wait(float seconds); // as many frames as that takes

    // Heard at once: no frame passes.
    void press(Vec2 point, int finger = 0);
    void drag(Vec2 point, int finger = 0);
    void lift(int finger = 0);
    void tap(Vec2 point);
    void pressBack();
    void type(std::string_view text); // '\b' is backspace, '\n' is Enter

    void savePicture(const char* file) const; // of the screen
    int countDrawCalls() const;               // in the last frame
    long countAllocations();                  // blocks asked of the system since the last call

    SilentMachine& silent() const;  // what the silent parts were told
    const std::string& log() const; // the engine log since the stage was made

private:
    struct Inside;
    std::unique_ptr<Inside> m_inside;
};
