#pragma once

// The groups that skills, artifacts and skill books belong to. Holding several skills of a group earns its buff.
enum class StrategyType : int {
    general = 0,
    missile = 1,
    magicArrow = 2,
    ring = 3,
    armor = 4,
    bomb = 5,
    rune = 6,
    element = 7,
    poison = 8,
    fire = 9,
    ice = 10,
    thunder = 11,
    dark = 12,
    life = 13,
    finalDamage = 14,
    elf = 15,
    gold = 16,
};
