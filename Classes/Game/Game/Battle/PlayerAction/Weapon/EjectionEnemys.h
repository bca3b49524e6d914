#pragma once
#include "Classes/Base/BaseNode.h"
#include <deque>
#include <optional>

class BaseEnemy;
class DirFollowEnemyAction;

// Steers a node on the map from enemy to enemy, and back home if it has one. Add it to the room and start it; it
// leaves when it is done, or without a word when the node has gone.
class EjectionEnemys : public BaseNode {
public:
    struct Plan {
        int count = 1; // enemies to reach
        float speed = 0;
        bool reuseHit = false; // may go back to one that it has hit, when no other is in range
        float range = 0;
        Function<void(BaseEnemy*, float angle)> onHit = {};
        Function<void(Node*)> onFinish = {};
        Weak<Node> returnNode = {};
    };

    EjectionEnemys(Node* node, Plan plan) : m_node(node), m_plan(std::move(plan)) {}

    void start(std::optional<float> angle = {}); // without a heading it sets out straight for its first enemy

protected:
    void update(float dt) override;

private:
    void findEnemyAndFollow();
    void dirFollowEnemy(BaseEnemy* enemy);
    DirFollowEnemyAction* fly(Function<Vec2()> target, Function<void(float)> onArrival);
    void onContactEnemy(float angle);
    void onEjectionComplete();
    void finishAll();
    Node* getNode() const; // null once it is off the map
    BaseEnemy* getHurtableTarget() const;

    Weak<Node> m_node;
    Plan m_plan;
    std::optional<float> m_angle;
    std::deque<Weak<BaseEnemy>> m_hit;   // the oldest first; the last is the target
    Weak<DirFollowEnemyAction> m_flight; // to an enemy
};
