#pragma once

// An enemy's rank. The enemy table and the level table store the numbers.
enum class EnemyType : int {
    none = 0,
    normal = 1,
    elite = 2,
    boss = 3,
};
