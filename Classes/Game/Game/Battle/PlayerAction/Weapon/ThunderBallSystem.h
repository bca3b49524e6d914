#pragma once
#include "Classes/Base/BaseNode.h"
#include <vector>

class LightingSprite;

// The lightning that flickers between flying thunder balls and the mage. Four times a second the next ball in turn is
// linked; a link follows both its ends and hurts what it touches. ThunderBallMgr tells it of its balls.
class ThunderBallSystem : public BaseNode {
public:
    ThunderBallSystem(Node* center, int linksPerTick);

    void start();
    void insertThunderBall(Node* ball) { m_balls.push_back(ball); }
    void removeThunderBall(Node* ball);
    int getThunderBallCount() const { return int(m_balls.size()); }
    Node* getThunderCenterTarget() const { return m_center; }

    void updateWayCenter(); // one tick: from a ball to the centre
    void updateWayCross();  // the other pattern: from ball to ball
    void update(float) override { updateLightingPoints(); }

private:
    struct TBSLightingInfo {
        Weak<Node> from;
        Weak<Node> to;
        LightingSprite* sprite;
        bool active = true; // until one of its balls bursts
    };
    bool hasLightingFrom(const Node* ball) const;
    void link(Node* from, Node* to);
    void updateLightingPoints();
    void removeLightingNodeWithDelay(LightingSprite* sprite, float seconds);

    Weak<Node> m_center;
    std::vector<Strong<Node>> m_balls;
    std::vector<TBSLightingInfo> m_lightings;
    int m_turn = 0;
    int m_linksPerTick;
};
