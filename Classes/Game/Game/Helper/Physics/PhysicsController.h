#pragma once
#include "Classes/Base/BaseNode.h"

// Steps a room's physics and decides what each touch does. Touches are only noted during the step; after it they are
// sorted out in their order, and what they do to HP and lives comes last, so that all of them see the same world.
class PhysicsController : public BaseNode {
public:
    // It keeps both nodes, because what one touch does may take away those of the next.
    struct Touch {
        Strong<Node> self;
        Strong<Node> other;
        bool begins = true;
        Vec2 normal = {}; // out of the wall's face
    };

    PhysicsController();

    void manualUpdate(float dt); // once in each frame

private:
    struct Effect {
        void (*apply)(const Touch&);
        Touch touch;
    };

    void dealWithContactBegin(const Touch& touch);
    void dealWithContactSeparate(const Touch& touch);

    std::vector<Touch> m_contacts;
    std::vector<Effect> m_effects;
};

bool canHurtPlayer(); // he is there, alive and without a shield
