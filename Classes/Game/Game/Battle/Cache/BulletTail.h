#pragma once
#include "Classes/Game/Game/Entity/GameEntity.h"

class Ribbon;

// The ribbon that fades behind a bullet. It is pooled apart from the bullet, and stays at the origin of the map
// while the BulletTailManager leads its tip.
class BulletTail : public GameEntity {
public:
    explicit BulletTail(int bulletId);

    void setLive() override;
    void setMotionPoint(Vec2 point);

private:
    Ribbon* m_ribbon;
};
