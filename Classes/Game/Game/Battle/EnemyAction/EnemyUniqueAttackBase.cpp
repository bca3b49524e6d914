/*
 * Ties an attack to its boss and hands the turn back through a callback.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyUniqueAttackBase.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"

EnemyUniqueAttackBase::EnemyUniqueAttackBase(BaseEnemy* enemy, Function<void()> onComplete)
    : m_enemy(enemy), m_onComplete(std::move(onComplete))
{
}

BaseEnemy* EnemyUniqueAttackBase::enemy() const { return m_enemy; }

void EnemyUniqueAttackBase::attachToEnemy() { enemy()->addChildRemoveOnDead(this); }

// The callback is taken out before it runs, so a complete() from inside it finds none left.
void EnemyUniqueAttackBase::complete() { std::exchange(m_onComplete, nullptr)(); }

void EnemyUniqueAttackBase::finish()
{
    complete();
    removeSelf();
}
