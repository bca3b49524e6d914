#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"

class HintLine;

// The wind-up of a charge. The enemy turns to the mage and locks on, and a line shows its way to the wall behind him.
// When the line has gone he has a moment to step aside, and then the owner is told its two ends.
class EnemyAimPlayer : public EnemyActionBase {
public:
    EnemyAimPlayer(BaseEnemy* enemy, Function<void(Vec2 head, Vec2 wallPoint)> onAimed);

    void update(float dt) override;

private:
    void onEnemyWillDead() override { stopAim(); }

    void aimAlong(float angle);
    void startAim();
    void stopAim();

    Function<void(Vec2, Vec2)> m_onAimed;
    Weak<HintLine> m_line; // lies on the map
    bool m_locked = false;
    float m_turned = 0; // radians, in search of the mage
    Vec2 m_start;
    Vec2 m_end;
};
