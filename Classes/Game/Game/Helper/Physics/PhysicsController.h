#pragma once
#include "Classes/Base/BaseNode.h"

class BaseBullet;
class BaseObstacle;
class PhysicsContact;

// Steps a room's physics and decides what each touch does. Touches are only noted during the step; after it they are
// sorted out in their order, and what they do to HP and lives comes last, so that all of them see the same world.
class PhysicsController : public BaseNode {
public:
    PhysicsController();

    void manualUpdate(float dt); // once in each frame

private:
    // The queue keeps both nodes, because what one touch does may take away those of the next.
    struct Contact {
        Strong<Node> a;
        Strong<Node> b;
        bool begins = true;
        Vec2 point = {}; // in the world
        Vec2 normal = {};
    };

    void dealWithContactBegin(Node* self, Node* other, Vec2 point, Vec2 normal);
    void dealWithContactSeparate(Node* self, Node* other);

    std::vector<Contact> m_contacts;
    std::vector<Function<void()>> m_effects;
};

bool canHurtPlayer(); // he is there, alive and without a shield
