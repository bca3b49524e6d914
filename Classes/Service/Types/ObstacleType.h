#pragma once

// What stands on a map cell. The level table stores the numbers.
enum class ObstacleType : int {
    normal = 0,
    thorn = 1,
    sunken = 2,
    dynamicThorn = 3,
};
