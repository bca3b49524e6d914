/*
 * Keeps bullet and companion pairs in no particular order. Removal also sets the companion dead,
 * and follow() drops the pairs that have lost either side.
 */
#include "Classes/Game/Game/GameNode/BulletCompanions.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include <algorithm>

void BulletCompanions::set(BaseBullet* bullet, GameEntity* companion)
{
    remove(bullet);
    companion->setVisible(false); // until it has been placed
    // The plain pointer is only compared, so the pair can still be found once the weak one is
    // empty.
    m_pairs.push_back({bullet, bullet, companion});
}

bool BulletCompanions::remove(const BaseBullet* bullet)
{
    const auto pair = std::ranges::find(m_pairs, bullet, &Pair::key);
    if (pair == m_pairs.end())
        return false;
    if (GameEntity* companion = pair->companion)
        companion->setDead(true);
    *pair = m_pairs.back();
    m_pairs.pop_back();
    return true;
}

void BulletCompanions::follow(void (*place)(const BaseBullet&, GameEntity&))
{
    // Backwards, because remove() moves the last pair, already visited, into the gap.
    for (std::size_t i = m_pairs.size(); i-- > 0;) {
        const BaseBullet* bullet = m_pairs[i].bullet;
        GameEntity* companion = m_pairs[i].companion;
        if (bullet && bullet->isInScene() && companion)
            place(*bullet, *companion);
        else
            remove(m_pairs[i].key);
    }
}
