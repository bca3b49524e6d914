#pragma once
#include "Classes/Game/Game/GameNode/Hud/HPBarBase.h"

class BaseEnemy;

// The look that the bars of all enemies share.
class HPBarEnemyHPBase : public HPBarBase {
protected:
    HPBarEnemyHPBase(int fullHp, Size size);
};

// The bar over an enemy, as wide as its body. The enemy carries it and sets it.
class HPBarEnemyHPNormal : public HPBarEnemyHPBase {
public:
    HPBarEnemyHPNormal(BaseEnemy* enemy, int fullHp);
};

// One bar at the top of the screen for all bosses of a room. It is empty until the battle starts, fills up in two
// seconds, follows the bosses' HP and hides with the last of them.
class HPBarEnemyHPBoss : public HPBarEnemyHPBase {
public:
    explicit HPBarEnemyHPBoss(int totalHp);
    void recoverToFullHP() { m_state = State::filling; }
    void manualUpdate(); // in each frame of the battle

private:
    enum class State { idle, filling, following };

    State m_state = State::idle;
};
