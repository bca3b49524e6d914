/*
 * Puts a node on the map at an enemy's centre bone and moves it there again on each update. Once
 * the enemy is dead or gone, it calls onEnemyDead(), hides and stops its updates.
 */
#include "Classes/Game/Game/Entity/Enemy/EnemyWeapon/EnemyComponentBaseNode.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/Assertion.h"

void EnemyComponentBaseNode::followEnemy(BaseEnemy* enemy)
{
    if (!expect(!getParent()))
        return;
    m_enemy = enemy;
    current::mapParent()->add(this, {.at = enemy->getCenterBonePoint(), .z = mapZ::enemyGears});
    startUpdates(1); // after the skeleton has moved its bones
}

void EnemyComponentBaseNode::update(float)
{
    if (const BaseEnemy* enemy = m_enemy; enemy && !enemy->isDead())
        return setPosition(enemy->getCenterBonePoint());
    onEnemyDead();
    setVisible(false);
    stopUpdates();
}
