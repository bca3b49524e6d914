#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillIntermittentAttack/PlayerSkillIntermittentAttackBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

class DarkLaser;

// Flame Pendant: fire balls gather around the enemy and dive into it one by one.
class PlayerSkillHuoxianglian : public PlayerSkillIntermittentAttackBase {
public:
    PlayerSkillHuoxianglian(int count, const GameSkillFireInfo& fire);
    void play() override;

private:
    void createFireBallParent(BaseEnemy* target);
    void updateCreateSkill(int index) override;

    GameSkillFireInfo m_fire;
    Weak<BaseEnemy> m_fireTarget;
    Node* m_ballParent = nullptr; // stays on the target's middle
};

// Frost Pendant: ice arrows come down where the enemy is about to be.
class PlayerSkillBingxianglian : public PlayerSkillIntermittentAttackBase {
public:
    PlayerSkillBingxianglian(int count, const GameSkillIceInfo& ice);

private:
    void updateCreateSkill(int index) override;
    static Vec2 getShootFromPoint(Vec2 landing); // just off the screen
    void checkHurtEnemy(Vec2 point);

    GameSkillIceInfo m_ice;
};

// Thorn Pendant: thorns stab the enemy from below.
class PlayerSkillDuxianglian : public PlayerSkillIntermittentAttackBase {
public:
    PlayerSkillDuxianglian(int count, const GameSkillPoisonInfo& poison);

private:
    void updateCreateSkill(int index) override;

    GameSkillPoisonInfo m_poison;
};

// Storm Pendant: bolts strike the enemy from the sky.
class PlayerSkillLeixianglian : public PlayerSkillIntermittentAttackBase {
public:
    PlayerSkillLeixianglian(int count, const GameSkillThunderInfo& thunder);

private:
    void updateCreateSkill(int index) override;

    GameSkillThunderInfo m_thunder;
};

// Shadow Pendant: a beam from above rests on the enemy for half a second.
class PlayerSkillAnxianglian : public PlayerSkillIntermittentAttackBase {
public:
    PlayerSkillAnxianglian(int count, int hurt);

private:
    void updateCreateSkill(int index) override;
    void hurtEnemyWidthDuration(DarkLaser* laser, BaseEnemy* enemy, float seconds);

    int m_hurt;
};
