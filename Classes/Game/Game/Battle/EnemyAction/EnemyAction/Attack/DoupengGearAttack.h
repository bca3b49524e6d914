#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"
#include <vector>

class EnemyWeapon;

// What the cloak enemy's two gear attacks share. A gear that is thrown stays on its ring, hidden and harmless,
// while a copy flies; the attack is complete when the last copy has homed back.
class DoupengGearAttack : public EnemyActionBase {
protected:
    DoupengGearAttack(BaseEnemy* enemy, Function<void()> onComplete);

    bool begin(const std::vector<EnemyWeapon*>& gears);      // false: there are none, and it is complete already
    EnemyWeapon* throwGear(EnemyWeapon* gear, Node* parent); // answers the copy
    void bringBack(EnemyWeapon* copy, EnemyWeapon* gear, float speed);

private:
    void onGearBack(EnemyWeapon* copy, EnemyWeapon* gear);
    void onEnemyWillDead() override { removeSelf(); }

    Function<void()> m_onComplete;
    int m_gearsAway = 0;
};

// Scatter and rebound: the gears spread evenly, fly outward and bounce off the room's walls.
class DoupengEnemyLuandanfantan : public DoupengGearAttack {
public:
    static void show(BaseEnemy* enemy, const std::vector<EnemyWeapon*>& gears, int bounces,
                     Function<void()> onComplete);

    DoupengEnemyLuandanfantan(BaseEnemy* enemy, Function<void()> onComplete) : DoupengGearAttack(enemy, onComplete) {}
};

// The pillar: the gears line up into an arm along the angle, which sweeps round the enemy `turns` times.
class DoupengEnemyQingtianzhu : public DoupengGearAttack {
public:
    static void show(BaseEnemy* enemy, const std::vector<EnemyWeapon*>& gears, float angle, float turns,
                     Function<void()> onComplete);

    DoupengEnemyQingtianzhu(BaseEnemy* enemy, Function<void()> onComplete) : DoupengGearAttack(enemy, onComplete) {}
};
