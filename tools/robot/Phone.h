#pragma once
#include "engine/core/TextMap.h"
#include <memory>
#include <string>

namespace robot {

// The real game on a machine without window, sound or net, where each frame is exactly 1/60 s and passes when it is
// told to. It starts on fresh saved data, which go with it. There is one phone at a time.
class Phone {
public:
    enum class Screen {
        none,     // the cheapest: there are no pictures
        pictures, // pixels only for savePicture()
        full,     // every frame is drawn
    };

    Phone(Screen screen, int seed, TextMap<std::string> settings); // throws when it cannot draw
    ~Phone();

    void frame();
    void killAndRestart(); // the game gets no chance to save
    void savePicture(const std::string& file);

    int countComplaints() const; // broken assumptions, missing assets, and the game's errors and warnings

private:
    void start();

    struct Inside;
    std::unique_ptr<Inside> m_inside;
};

} // namespace robot
