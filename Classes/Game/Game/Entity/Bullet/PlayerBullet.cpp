/*
 * Adds to a bullet what belongs to a shot of the mage: its hit record and a second body that meets
 * enemy bullets. setLive replaces the whole record with its defaults, so values for a shot must be
 * set after the bullet is revived.
 */
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Main/BitmaskHelper.h"

void PlayerBulletEjectionInfo::popFrontHitEnemy()
{
    if (!m_enemies.empty())
        m_enemies.erase(m_enemies.begin());
}

bool PlayerBulletEjectionInfo::hasEnemy(const BaseEnemy* enemy) const
{
    return std::ranges::count(m_enemies, enemy) > 0;
}

void PlayerBullet::setLive()
{
    BaseBullet::setLive();
    setClearsBullets(false);
    m_shot = {};
}

void PlayerBullet::setDead(bool removeSelf)
{
    BaseBullet::setDead(removeSelf);
    setClearsBullets(false);
}

// The node is made once and stays attached; later lives find it switched off and only enable it
// again.
void PlayerBullet::createDestroyEnemyBulletNodeIfNeed()
{
    if (!m_clearer) {
        m_clearer = addChildRetainOnDead(make<Node>());
        m_clearer->setPosition(getSize() / 2);
        const int kind = PhysicsKind::bulletClearer;
        PhysicsSer::tiePhysicsBox(m_clearer, BitmaskHelper::getBitmask(kind), kind, getPhysicsSize());
    }
    setClearsBullets(true);
}

void PlayerBullet::setClearsBullets(bool on)
{
    if (m_clearer)
        m_clearer->getBody()->setEnabled(on);
}
