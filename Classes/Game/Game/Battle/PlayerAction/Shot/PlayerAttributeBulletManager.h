#pragma once
#include "engine/action/Action.h"

struct PlayerAttributeInfo;

// The mage's homing missiles. Each kind in the room's data fires a volley every three seconds, whether he stands or
// walks. The PlayerBarrageManager owns it, and starts and stops it with the battle.
class PlayerAttributeBulletManager : public Object {
public:
    void startShoot(); // with the kinds that are there now
    void stopShoot() { m_stream.stop(); }
    void setShootSpeed(float factor) { m_stream.setSpeed(factor); }     // until the next start
    void shootWithPlayerAttributeInfo(const PlayerAttributeInfo& info); // one volley

private:
    RunningAction m_stream;
};
