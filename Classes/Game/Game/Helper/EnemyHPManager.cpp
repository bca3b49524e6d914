/*
 * Finds an enemy's HP from its table row, with test settings taking precedence over the ratio of
 * the room. refresh() must run first: until then the ratio is 0, and so would be the HP of
 * ordinary enemies.
 */
#include "Classes/Game/Game/Helper/EnemyHPManager.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureBase.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/LogUtil.h"

namespace {

// Late endless laps multiply without bound.
int scaled(int hp, float ratio)
{
    // Stays below the largest int, 2147483647, since converting a greater float is undefined.
    // 1000000 HP times 3000 gives 2000000000, not 3000000000. Fractions are cut off: 15 times 1.5
    // gives 22.
    constexpr float mostHP = 2e9f;
    return int(std::min(float(hp) * ratio, mostHP));
}

} // namespace

void EnemyHPManager::refresh()
{
    m_hpRatio = current::mode()->getGuankiaEnemyHPMultiple(current::statistics().getGameTurn(),
                                                           CommonData::getInstance()->getGuankiaIndex());
    LogUtil::log("##hpRatio:%.2f", m_hpRatio);
}

int EnemyHPManager::getEnemyRealHP(int enemyId) const
{
    const EnemyConfig* config = ResConfigSer::getInstance()->getEnemyConfig(enemyId);
    const CommonData* game = CommonData::getInstance();
    if (!config)
        return 0;
    // The order decides when several test settings are on: the smallest HP wins over the greatest,
    // and that over the multiple.
    if (TestData::s_testingMinEnemyHP)
        return config->isBoss() ? 50 : 20;
    if (game->isTestingGame() && TestData::s_testingMaxEnermyHP)
        return 100000;
    if (game->isTestingGame() && TestData::s_testingMultEnermyHP > 0)
        return scaled(config->hp, TestData::s_testingMultEnermyHP);
    // Parts of a boss keep the HP of their row, whatever the lap and room.
    if (config->traits.partOfBoss)
        return config->hp;

    const int hp = scaled(config->hp, m_hpRatio);
    LogUtil::log("##guankia:%d enemyID:%d realHP:%d", game->getTurnGuankiaIndex() + 1, enemyId, hp);
    return hp;
}
