#include "Classes/Game/Game/GameNode/BulletManager.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"

namespace {

constexpr float escapeMargin = 500; // around the area that bullets live in

bool isFlying(const BaseBullet* bullet) { return bullet && !bullet->isDead() && bullet->isInScene(); }

} // namespace

void BulletManager::addBulletToMap(BaseBullet* bullet)
{
    const int z = bullet->isEnemyType() ? mapZ::enemyBullets : mapZ::playerBullets;
    m_bullets.emplace_back(current::mapParent()->addChildWithZorderTag(bullet, z));
}

std::vector<BaseBullet*> BulletManager::getBulletsWithRadius(Vec2 point, float radius) const
{
    std::vector<BaseBullet*> found;
    for (BaseBullet* bullet : m_bullets)
        if (isFlying(bullet) && bullet->isEnemyType() && bullet->getPointOnMap().distance(point) <= radius)
            found.push_back(bullet);
    return found;
}

// A wall is reported only when a touch begins, so a bullet that was in it before its wall test came on gets through.
// Those without that test are left alone: some boss attacks reach far beyond the map, and come back.
void BulletManager::update(float)
{
    const Rect area = current::map()->getMapBulletWorldBoundBox();
    const Rect reach =
        Rect::around(area.center(), {area.size.width + 2 * escapeMargin, area.size.height + 2 * escapeMargin});
    for (std::size_t i = 0; i < m_bullets.size(); ++i)
        if (BaseBullet* bullet = m_bullets[i];
            isFlying(bullet) && bullet->getContactWallTest() && !reach.contains(bullet->getWorldPosition()))
            bullet->bulletDead(false);
    std::erase_if(m_bullets, [](const BaseBullet* bullet) { return !isFlying(bullet); });
}
