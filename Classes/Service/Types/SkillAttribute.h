#pragma once

// The element of a skill or a bullet.
enum class SkillAttribute : int {
    none = 0,
    ice = 1,
    wind = 2,
    poison = 3,
    fire = 4,
    dark = 5,
    thunder = 6,
};
