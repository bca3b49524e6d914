#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Service/Types/BulletId.h"
#include <vector>

class BaseBullet;

// Carries a figure of standing bullets along with a centre node: its place, its turn and its scale. The rings of the
// donut, the egg and the hearts are made so. When the centre goes, the bullets that are left go with it.
class BulletFollowAroundCenterNode : public BaseNode {
public:
    // `onOut` is called when the last bullet is gone.
    static void show(const std::vector<BaseBullet*>& bullets, Node* center, Function<void()> onOut = {});
    // A spinning ring of pellets, which walls begin to take once it has left its maker.
    static void showRing(Node* center, float radius, int count, Function<void()> onOut = {});

    BulletFollowAroundCenterNode(const std::vector<BaseBullet*>& bullets, Node* center, Function<void()> onOut);

    void update(float dt) override;

private:
    struct Member {
        Weak<BaseBullet> bullet;
        Vec2 offset;
    };

    std::vector<Member> m_members;
    Weak<Node> m_center;
    Function<void()> m_onOut;
};

constexpr int ringBulletId = BulletId::smallPellet;
