#pragma once
#include "Classes/Game/Game/Entity/Enemy/EnemyWeapon/EnemyComponentBaseNode.h"

class EnemyWeapon;

// One ring of spinning gears around a cloak. Each gear is a weapon and a child of the ring.
class EnemyComponentRotateGear : public EnemyComponentBaseNode {
public:
    // The period is the seconds of one round. A ring that is not one of several breathes in and out as it turns.
    EnemyComponentRotateGear(int weaponCount, float period, int hurt, float radius, bool severalGears, bool clockwise);

    std::vector<EnemyWeapon*> getWeapons() const;

    void runRotateSelfAction(EnemyWeapon* weapon);
    void runRotateAction();
    void stopRotateAction();
    void expandGear(float ratio, Function<void()> onComplete); // one round out and back in, then it circles on
    void attack();                                             // each gear darts at the mage and returns

protected:
    void onEnemyDead() override;

private:
    Action halfRound(float fromRadius, float toRadius) const;

    std::vector<Strong<EnemyWeapon>> m_weapons;
    float m_period;
    float m_radius;
    bool m_severalGears;
    bool m_clockwise;
};
