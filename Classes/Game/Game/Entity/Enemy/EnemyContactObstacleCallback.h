#pragma once
#include "engine/core/Function.h"
#include "engine/math/Vec2.h"

// Tells whoever moves an enemy that the move has ended at a wall. The function is called once: a mover that wants the
// next contact too sets it again. Name its owner, {this, ...}, as the mover may go first.
class EnemyContactObstacleCallback : public Object {
public:
    using Callback = Function<void(Vec2 velocity, float reflectedAngle)>;

    void setContactObstacleCallback(Callback callback) { m_callback = std::move(callback); }
    void removeContactObstacleCallback() { m_callback = nullptr; }
    void onContactObstacle(Vec2 velocity, float reflectedAngle)
    {
        std::exchange(m_callback, nullptr)(velocity, reflectedAngle);
    }

private:
    Callback m_callback;
};
