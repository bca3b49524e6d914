#pragma once

// How hard a hit knocks an enemy back. EnemyRepelHelper has the factors.
enum class RepelType : int {
    none = 0,
    normal = 1,
    light = 2,
    strong = 3,
    heavy = 4,
    huge = 5,
};
