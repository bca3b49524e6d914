/*
 * Pairs a cached tail with a bullet and feeds it the bullet's place on the map at each update. A
 * pair ends by removal, or when the update finds that the bullet has left the scene.
 */
#include "Classes/Game/Game/GameNode/BulletTailManager.h"
#include "Classes/Game/Game/Battle/Cache/BulletTail.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"

BulletTailManager::BulletTailManager()
{
    startUpdates(-1); // before the ribbons read where they are
}

void BulletTailManager::createBulletTail(BaseBullet* bullet)
{
    BulletTail* tail = CacheFactory::getInstance()->createBulletTail(bullet->getBulletId());
    const int z = bullet->isEnemyType() ? mapZ::enemyBulletTails : mapZ::playerBulletTails;
    m_tails.set(bullet, current::mapParent()->addChildWithZorderTag(tail, z));
}

void BulletTailManager::update(float)
{
    m_tails.follow([](const BaseBullet& bullet, GameEntity& tail) {
        // A bullet that has faded out entirely hides its tail, which then gets no new points until
        // the bullet shows again.
        tail.setVisible(bullet.getOpacity() != 0);
        if (tail.isVisible())
            static_cast<BulletTail&>(tail).setMotionPoint(bullet.getPointOnMap());
    });
}
