/*
 * Runs the split attack on a node attached to the enemy: the blink leads to showSplitAction, and
 * the end of the split finishes the attack. Meanwhile a timed sequence gives the small hearts
 * their attacks. The split is held weakly, so a step that comes after it has gone does nothing.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyHeartSplit.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyActionBlinkAppear.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyActionSplitToMultEnemy.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyHeartComboBarrage.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopManager.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "engine/core/Log.h"

namespace {

constexpr double leastHpShare = 0.2;
constexpr float blinkSeconds = 1.2f;
constexpr float splitSeconds = 7;
constexpr int smallHeartId = 501;
constexpr int smallHeartCount = 3;

} // namespace

void EnemyHeartSplit::show(BaseEnemy* enemy, Function<void()> onComplete)
{
    // With 1000 full HP, 199 skips the attack and 200 still splits. The caller is told at once, so
    // its loop goes on.
    if (enemy->getCurrentHP() < leastHpShare * enemy->getFullHP()) {
        writeLog("##血量过少，不分裂... 直接进入下一步...");
        return onComplete();
    }
    auto* attack = make<EnemyHeartSplit>(enemy, onComplete);
    attack->attachToEnemy();
    EnemyActionBlinkAppear::show(enemy, blinkSeconds, EnemyActionBlinkAppear::PosType::center,
                                 {attack, &EnemyHeartSplit::showSplitAction});
}

void EnemyHeartSplit::showSplitAction()
{
    enemy()->disableBodyPhysics();
    m_split = EnemyActionSplitToMultEnemy::show(enemy(), splitSeconds, smallHeartCount, smallHeartId,
                                                {this, [this] { finish(); }});

    const Action combo = call([this] { showComboBarrage(); });
    const Action ownShots = call([this] { startManualLoops(); });
    // The lines start at 1 and 3 seconds and the hearts' own loops at 4 and 6, all within the 7
    // seconds of the split.
    run({wait(1), combo, wait(2), combo, wait(1), ownShots, wait(2), ownShots});
}

void EnemyHeartSplit::showComboBarrage()
{
    if (const EnemyActionSplitToMultEnemy* split = m_split)
        EnemyHeartComboBarrage::show(split->getSplitEnemys());
}

void EnemyHeartSplit::startManualLoops()
{
    if (const EnemyActionSplitToMultEnemy* split = m_split)
        for (BaseEnemy* heart : split->getSplitEnemys())
            if (!heart->isDead())
                heart->getEnemyLoopManager()->startLoopForManual(heart, {});
}
