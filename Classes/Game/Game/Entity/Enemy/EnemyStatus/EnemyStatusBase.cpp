/*
 * Connects a status to its enemy's death notice and deals its periodic damage.
 */
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusBase.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Events.h"

EnemyStatusBase::EnemyStatusBase(BaseEnemy* enemy) : m_enemy(enemy)
{
    // Naming the enemy as sender keeps the deaths of others out.
    notices::observe(
        this, GameEvent::ENEMY_WILL_DEAD, [this] { onEnemyWillDead(); }, enemy);
}

void EnemyStatusBase::hurtByTick(int hurt, HurtEnemyType type)
{
    // A tick has no direction of its own, so a random one is passed.
    HurtEnemy::hurtEnemyWithAngle(m_enemy, {.hurt = hurt, .hurtType = type, .showLight = false, .playSound = false},
                                  RandUtil::randFloat(0, 2 * pi));
}
