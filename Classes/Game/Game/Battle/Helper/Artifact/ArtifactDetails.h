#pragma once
#include "Classes/Game/Game/Common/ArtifactConfig.h"

// What the handler of an artifact is told when it is granted.
struct ArtifactDetails {
    ArtifactDetails(const ArtifactConfig& config, bool restored) : config(config), restored(restored) {}

    float getRealValuePrice() const { return config.getRealValuePrice(); }

    const ArtifactConfig& config;
    int value1 = config.value1;
    int value2 = config.value2;
    float valueRatio1 = float(value1) / 100;
    float valueRatio2 = float(value2) / 100;
    bool restored; // a resumed run grants it again: what the saved run holds already must not be given twice
};
