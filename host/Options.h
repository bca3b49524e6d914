#pragma once
#include "host/Script.h"
#include "host/Settings.h"
#include <cstdint>
#include <span>

// What the command line asks for.
struct Options {
    bool help = false;
    bool offScreen = false;
    Size window;            // none: what suits the desktop
    std::string dataFolder; // "": the user's own, or off screen a fresh one
    std::string assetFolder;
    settings::Map settings; // these hold over the file's

    // Off screen only.
    int frames = 0; // 0: up to the script's last step
    unsigned seed = 1;
    std::int64_t startTime = 1'750'000'000; // seconds since 1970
    bool drawsEveryFrame = true;
    Script script;

    std::string read(std::span<const char* const> arguments); // answers what is wrong, or ""
    static const char* usage();
};
