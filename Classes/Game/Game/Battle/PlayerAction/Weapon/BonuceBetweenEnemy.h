#pragma once
#include "Classes/Base/BaseNode.h"
#include <deque>

class BaseEnemy;
class BaseSprite;

// Makes a sprite on the map hop in arcs from enemy to enemy, to those first that it has not hit yet. It begins when it
// is added to the room, and leaves when it is done or the sprite has gone.
class BonuceBetweenEnemy : public BaseNode {
public:
    // The first hop may be long, the others reach `radius`. `onHit` is called for enemies that can be hurt.
    BonuceBetweenEnemy(BaseSprite* sprite, int hops, float radius, Function<void(BaseEnemy*, float angle)> onHit,
                       Function<void(Node* sprite)> onFinish);

protected:
    void onEntering() override;
    void update(float dt) override;

private:
    void findEnemyAndFollow(float range);
    void dirFollowEnemy(BaseEnemy* enemy);
    void onContactEnemy();
    void onEjectionComplete();
    BaseSprite* getSprite() const; // null once it is off the map

    Weak<BaseSprite> m_sprite;
    int m_hopsLeft;
    float m_radius;
    Function<void(BaseEnemy*, float)> m_onHit;
    Function<void(Node*)> m_onFinish;
    std::deque<Weak<BaseEnemy>> m_hit; // the oldest first; the last is the target
    Node* m_jump;                      // hops in the sprite's stead, seen from the target's shadow
    Vec2 m_shadow;
    bool m_hopped = false;
};
