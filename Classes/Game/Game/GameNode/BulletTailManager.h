#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/GameNode/BulletCompanions.h"

// Draws a pooled tail behind each bullet whose row asks for one.
class BulletTailManager : public BaseNode {
public:
    BulletTailManager();

    void createBulletTail(BaseBullet* bullet);
    void removeBulletTail(BaseBullet* bullet) { m_tails.remove(bullet); }

    void update(float dt) override;

private:
    BulletCompanions m_tails;
};
