#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/GameNode/BulletCompanions.h"

class Program;

// Keeps a pooled shadow under each bullet whose row asks for one. Make it once the room has its map parent.
class BulletShadowMgr : public BaseNode {
public:
    BulletShadowMgr();

    void createShadow(BaseBullet* bullet);
    void removeShadow(BaseBullet* bullet);

    void update(float dt) override;

private:
    BulletCompanions m_shadows;
    Strong<Node> m_enemyLayer; // both lie on the map
    Strong<Node> m_playerLayer;
    Strong<Program> m_look;
};
