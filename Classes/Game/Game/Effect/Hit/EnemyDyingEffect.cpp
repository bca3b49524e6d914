/*
 * Lets crumbs fall over the enemy's dead area for the length of its die animation, one z below the
 * enemy so that they come out behind it.
 */
#include "Classes/Game/Game/Effect/Hit/EnemyDyingEffect.h"
#include "Classes/Game/Game/Effect/Hit/EnemyExplosiveEffect.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"

void EnemyDyingEffect::show(BaseEnemy* enemy)
{
    const float seconds = enemy->getAnimController()->getStateAnimDuration(CharacterState::die);
    make<EnemyExplosiveEffect>()->show({getEnemyDeadArea(enemy)}, enemy, seconds, enemy->getZ() - 1);
}
