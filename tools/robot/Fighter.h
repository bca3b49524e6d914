#pragma once
#include "tools/robot/Dodging.h"
#include "tools/robot/Floor.h"

namespace robot {

// Decides the mage's moves during one room's fight: he fetches runes, finds a place from which he can hit somebody,
// stands there to fire, and steps out of harm's way.
class Fighter {
public:
    explicit Fighter(bool dodges);

    Move decide();                                               // once a frame
    bool hasJustHurt() const { return m_framesWithoutHit == 0; } // an enemy

private:
    void watchEnemyHP();
    Floor::Route planRoute() const;
    Floor::Route findRouteToRune() const;
    bool isDesperate() const;
    bool canHitFrom(Vec2 feet, float range) const;

    bool m_dodges;
    Floor m_floor;
    Lookout m_lookout;
    Floor::Route m_route;
    Move m_move;
    bool m_evading = false;
    int m_frames = 0;
    int m_framesWithoutHit = 0;
    long m_enemyHP = 0;
};

} // namespace robot
