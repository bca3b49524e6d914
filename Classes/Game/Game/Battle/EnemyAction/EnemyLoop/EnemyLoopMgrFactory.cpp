/*
 * Chooses the class of an enemy's loop manager by a single trait of its config: bouncesAndSheds
 * gives the jelly boss's manager, else the plain one.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopMgrFactory.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/BossJellyLoopManager.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"

EnemyLoopManager* EnemyLoopMgrFactory::createEnemyLoopManager(BaseEnemy* enemy)
{
    if (enemy->getEnemyConfig()->traits.bouncesAndSheds)
        return make<BossJellyLoopManager>();
    return make<EnemyLoopManager>();
}
