#pragma once

class BaseEnemy;

// What a skill's weapon carries: the damage of its hit, and what its element adds. `applyTo` lays that on an enemy
// that was hit, with the element's sound.

struct GameSkillFireInfo {
    int hurt = 0;
    int additionHurt = 0; // damage of the burn
    void applyTo(BaseEnemy* enemy) const;
};

struct GameSkillIceInfo {
    int hurt = 0;
    float chance = 0; // to freeze
    float time = 0;   // for so many seconds
    void applyTo(BaseEnemy* enemy) const;
};

struct GameSkillThunderInfo {
    int hurt = 0;
    int additionHurt = 0; // damage of the chain lightning
    void applyTo(BaseEnemy* enemy) const;
};

struct GameSkillPoisonInfo {
    int hurt = 0;
    int additionHurt = 0; // layers of poison
    void applyTo(BaseEnemy* enemy) const;
};
