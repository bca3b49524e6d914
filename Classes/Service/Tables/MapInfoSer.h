#pragma once
#include "engine/math/Color.h"
#include <string_view>

struct MapInfo {
    int mapId;
    bool hasBackgroundPicture; // "map<id>_bg.png", else a fill of backgroundColor
    Color3B backgroundColor;
    Color3B cloudColor;
    std::string_view name; // simplified Chinese
};

// The eight map themes that rooms are set in. A room paints itself in its theme's colours, and the banner of a new
// floor shows the name.
class MapInfoSer {
public:
    static bool hasMap(int mapId);
    static const MapInfo* getMapInfo(int mapId); // the first theme stands in for an unknown one
};
