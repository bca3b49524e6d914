/*
 * Takes a shadow from the cache for a bullet, puts it on the layer of the bullet's side and pairs
 * the two. From then on the update copies place, rotation, visibility and opacity from bullet to
 * shadow. One test switch turns both creation and removal into no-ops.
 */
#include "Classes/Game/Game/GameNode/BulletShadowMgr.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/ShaderSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/Assertion.h"
#include "engine/picture/Program.h"

namespace {

// Multiplies the bullet's own scale when the shadow is made: a bullet at 2 gets a shadow at 1.5.
// The update does not touch the scale again.
constexpr float shadowScale = 0.75f;

} // namespace

BulletShadowMgr::BulletShadowMgr()
    : m_enemyLayer(current::mapParent()->addChildWithZorderTag(make<Node>(), mapZ::enemyBulletShadows)),
      m_playerLayer(current::mapParent()->addChildWithZorderTag(make<Node>(), mapZ::playerBulletShadows)),
      m_look(ShaderSer::getInstance()->getGLProgram(ShaderType::bulletShadow))
{
    startUpdates(1); // after homing bullets have moved
}

void BulletShadowMgr::createShadow(BaseBullet* bullet)
{
    if (TestData::s_disableBulletShadow)
        return;
    GameEntity* shadow = CacheFactory::getInstance()->createBulletShadow(bullet->getBulletId());
    (bullet->isEnemyType() ? m_enemyLayer : m_playerLayer)->add(shadow, {.scale = bullet->getScale() * shadowScale});
    shadow->setProgram(m_look);
    m_shadows.set(bullet, shadow);
}

void BulletShadowMgr::removeShadow(BaseBullet* bullet)
{
    if (!TestData::s_disableBulletShadow)
        expect(m_shadows.remove(bullet));
}

void BulletShadowMgr::update(float)
{
    m_shadows.follow([](const BaseBullet& bullet, GameEntity& shadow) {
        // Half the body's height below the bullet's point: 20 lower for a body 40 high.
        shadow.setPosition(bullet.getPointOnMap() - Vec2(0, bullet.getBodySize().height / 2));
        shadow.setRotation(bullet.getRotation());
        shadow.setVisible(bullet.isVisible());
        if (shadow.getOpacity() != bullet.getOpacity())
            shadow.setOpacity(bullet.getOpacity());
    });
}
