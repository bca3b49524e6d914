#pragma once
#include "Classes/Base/BaseNode.h"

class BaseBullet;

// Puts a battle's bullets on the map, each side on its own layer, and knows those that are alive. It also ends the
// ones that have slipped through the outer wall and would fly for ever.
class BulletManager : public BaseNode {
public:
    BulletManager() { startUpdates(); }

    void addBulletToMap(BaseBullet* bullet);
    std::vector<BaseBullet*> getBulletsWithRadius(Vec2 point, float radius) const; // the enemies' only

    void update(float dt) override;

private:
    std::vector<Weak<BaseBullet>> m_bullets; // one that has died stays until the next update
};
