#pragma once
#include "host/Settings.h"
#include <memory>

// Stands in for the game's own server, so that leaderboards, nicknames and redeem codes work on a fresh machine. It
// listens on a free port of the loopback address alone, on threads of its own, for as long as the object lives.
class LocalServer {
public:
    // Writes its address and its secrets into the settings, where the game finds them. Null when the settings name a
    // server, or when it cannot start, which is logged. Both folders end in a separator.
    static std::unique_ptr<LocalServer> start(settings::Map& settings, const std::string& dataFolder,
                                              const std::string& assetFolder);

    virtual ~LocalServer() = default;
};
