#pragma once
#include "Classes/Base/BaseSprite.h"

// Steers another node toward a target that may move: homing shots, the elf, coins flying home. Add it to
// the moved node or anywhere else in the scene. Once stopped it no longer steers, and the node flies on straight.
class FollowActionNode : public BaseSprite {
public:
    // The target is given in the space of the moved node's parent. The turn rate is in half turns a second,
    // 0 for no limit; a life time of 0 never ends.
    FollowActionNode(Node* moved, Function<Vec2()> target, float maxVelocity, float turnRate, float lifeTime,
                     Function<bool()> stopCondition = {}, Function<void(float heading)> onHeading = {});

    void setStartAngle(float heading); // it turns from there instead of facing the target at once
    float getCurrentVelocity() const { return m_velocity; }
    void setCurrentVelocity(float velocity) { m_velocity = velocity; }
    bool getStopOnReachTarget() const { return m_stopOnReach; }
    void setStopOnReachTarget(bool stop) { m_stopOnReach = stop; }

    // Runs once, when the steering ends. If it answers true, the node is not moved in that frame.
    Function<bool()> getOnStopFunc() const { return m_onStop; }
    void setOnStopFunc(Function<bool()> function) { m_onStop = std::move(function); }

    bool stop(); // answers what the function answered
    void stopUpdate() { stopUpdates(); }
    void update(float dt) override;

private:
    void steer(Vec2 toTarget, float dt);

    Weak<Node> m_moved;
    Function<Vec2()> m_target;
    Function<bool()> m_stopCondition;
    Function<void(float)> m_onHeading;
    Function<bool()> m_onStop;
    float m_maxVelocity;
    float m_velocity;
    float m_maxTurnRate;
    float m_turnRate = 0;
    float m_heading = 0;
    bool m_headingSet = false;
    bool m_homing = true;
    bool m_stopOnReach = true;
};
