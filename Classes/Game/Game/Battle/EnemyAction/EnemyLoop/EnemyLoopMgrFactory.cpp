#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopMgrFactory.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/BossJellyLoopManager.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"

EnemyLoopManager* EnemyLoopMgrFactory::createEnemyLoopManager(BaseEnemy* enemy)
{
    const EnemyConfig* config = enemy->getEnemyConfig();
    if (config->isBoss() && config->name == "jelly")
        return make<BossJellyLoopManager>();
    return make<EnemyLoopManager>();
}
