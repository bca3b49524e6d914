#pragma once
#include "Classes/Platform/ADTypes.h"

// What the two publishers' analytics call each place where a rewarded video is offered.
struct ADPositionInfoMgr {
    struct Info {
        const char* typeName;  // Velmora's; empty for an unknown position
        const char* name;      // Velmora's; empty for an unknown position
        const char* eventBase; // Brastow's
    };

    static Info getInfo(ADPositionType position);
};
