/*
 * Plays an enemy's attack lists step by step. readyLoop waits until the enemy is near the screen,
 * lets it pose and calls startLoop, which starts the once list and the normal loops. Each list
 * becomes a Pass, and playFrom starts one step whose completion picks the next, so nothing polls
 * between steps. Normal loops follow one another without end, while manual and dead loops are
 * played through once. Groups of alternatives are drawn at random before a pass begins, so its
 * list stays fixed while it runs.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopManager.h"
#include "Classes/Game/Game/Battle/EnemyAction/BadRowLog.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopSteps.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopTransition.h"
#include "Classes/Game/Game/Battle/Helper/FindCollisionLength.h"
#include "Classes/Game/Game/Common/EnemyChapterConfig.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Common/EnemyLoopConfig.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerGuankiaData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBase.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/CommonSoundFilename.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Stage.h"
#include <memory>

namespace {

constexpr float wakeMargin = 100;         // above the screen
constexpr std::size_t crowdedRoom = 12;   // enemies
constexpr int mostBroods = 5;             // of one enemy, or a mage who deals little would fight for ever
constexpr int dyingLaserChapterId = 1011; // under that curse its dead loop is everybody's

// Holds an enemy back until it is about to come onto the screen, so that nothing shoots from out of sight.
class EnemyWaitingPlayerToStartLoop : public EnemyActionBase {
public:
    EnemyWaitingPlayerToStartLoop(BaseEnemy* enemy, Function<void()> start) : EnemyActionBase(enemy), m_start(start)
    {
        startUpdates();
    }

    void update(float) override
    {
        // The middle of the body decides: on a screen 1000 high the loop starts once it is at 1100
        // or lower. In a boss room there is no wait.
        const float middle = enemy()->getWorldPosition().y + enemy()->getCharacterSize().height / 2;
        if (current::record().isBoss() || middle <= stage::size().height + wakeMargin) {
            m_start();
            removeSelf();
        }
    }

private:
    Function<void()> m_start;
};

// One walk through a list of steps.
struct Pass {
    // Steps take time, and the enemy may be gone before a pass is through.
    Weak<BaseEnemy> enemy;
    std::vector<int> ids;
    EnemyStepMode mode;
    Function<void()> onEnd;
};

bool checkIgnoreLoop(const BaseEnemy* enemy, const EnemyLoopConfig& step)
{
    using enum EnemyActionType;
    const bool breeds = step.actionType == createEnemys || step.actionType == createEnemyWithPoint;
    // The first limit looks at the whole room, the second at this enemy's own broods. Either is
    // enough to skip the step.
    if (breeds && (isTooCrowdedToBreed() || current::roomData()->getBreedEnemyCount(enemy) >= mostBroods))
        return true;
    return TestData::s_testEnemyBarrage && step.actionType != barrage && step.actionType != uniqueAttack;
}

// How many steps further on the loop continues.
int offsetCompleteLoop(const BaseEnemy* enemy, const EnemyLoopConfig& step)
{
    // Other steps simply lead to the next one; only this type can branch.
    if (step.completeType != LoopCompleteType::byPlayerDistance)
        return 1;
    const Vec2 way = current::mage()->getPosition() - enemy->getPosition();
    const auto isFree = [&] {
        // A mage on the very same spot gives no direction to test, so it counts as free.
        return way == Vec2() || !FindCollisionLength::find(enemy->getGroundWorldBoundBox(), way.heading(), way.length(),
                                                           !enemy->isGroundEntity())
                                     .collided;
    };
    // With a distance of 300 and an offset of -2, a mage 200 away with nothing between leads one
    // step on. At 400, or behind an obstacle, the loop goes back two steps.
    return way.length() < float(step.completeDistance) && isFree() ? 1 : step.completeOffset;
}

// Starts the first step from `index` on that is not skipped. False: the list has none left.
bool playFrom(const std::shared_ptr<const Pass>& pass, int index)
{
    BaseEnemy* enemy = pass->enemy;
    // Rows that are lacking or skipped are passed over within this loop. Once a step has started,
    // its completion carries the walk on.
    while (index < std::ssize(pass->ids)) {
        const EnemyLoopConfig* step = ResConfigSer::getInstance()->getEnemyLoopConfig(pass->ids[index]);
        if (!step) {
            logBadRow("Step %d of enemy %d has no row.", pass->ids[index], enemy->getEnemyId());
            ++index;
        } else if (checkIgnoreLoop(enemy, *step)) {
            index += std::max(offsetCompleteLoop(enemy, *step), 1); // going back, it could be skipped for ever
        } else {
            runEnemyStep(enemy, *step, pass->mode,
                         {enemy, [=] {
                              // A dead enemy ends the pass here, without its onEnd.
                              if (enemy->isDead())
                                  return;
                              // The offset is capped at the length of the list, which is enough to
                              // leave it from anywhere: in 5 steps, index 3 with offset 99 gives
                              // 8, and the pass ends. Index 1 with offset -3 gives -2, which is
                              // logged and starts again at 0.
                              const int next =
                                  index + std::min(offsetCompleteLoop(enemy, *step), int(pass->ids.size()));
                              if (next < 0)
                                  logBadRow("Step %d goes back beyond the start of its loop.", step->loopId);
                              if (!playFrom(pass, std::max(next, 0)))
                                  pass->onEnd();
                          }});
            return true;
        }
    }
    return false;
}

// `onNothing` comes at once instead of the pass's own end when it has no step to play.
void createLoopForEnemy(Pass pass, const Function<void()>& onNothing = {})
{
    // The pass is shared, since the completions of its steps need it long after this call has
    // returned. With loops disabled for a test, neither onNothing nor the pass's end is called.
    if (!TestData::s_disableEnemyLoop && !playFrom(std::make_shared<const Pass>(std::move(pass)), 0))
        onNothing();
}

} // namespace

// At 11 enemies a step may still breed, at 12 it may not.
bool isTooCrowdedToBreed() { return current::room()->getLiveEnemyies().size() >= crowdedRoom; }

std::vector<int> createLoopIdsFromECLoops(const std::vector<EnemyChapterLoop>& groups)
{
    std::vector<int> ids;
    // Each repetition draws its alternative anew: a group played twice with the alternatives {1,
    // 2} and {3} may give 3, 1, 2. Zero times adds nothing, but a group that is played needs at
    // least one alternative.
    for (const EnemyChapterLoop& group : groups)
        for (int times = RandUtil::randInt(group.minTimes, group.maxTimes); times > 0; --times) {
            const std::vector<int>& steps = group.alternatives[RandUtil::rand() % group.alternatives.size()];
            ids.insert(ids.end(), steps.begin(), steps.end());
        }
    return ids;
}

void EnemyLoopManager::readyLoop(BaseEnemy* enemy)
{
    // The callbacks are built from last to first, since each one hands on to the one before it in
    // the code: waiting leads to pose, and pose to begin.
    const Function<void()> begin = {this, [=, this] {
                                        enemy->onLoopStart();
                                        startLoop(enemy);
                                    }};
    const Function<void()> pose = {this, [=, this] {
                                       enemy->getAnimController()->setSpeed(1);
                                       // An enemy without a pose animation starts its loop at
                                       // once, with no pose sound either.
                                       if (!enemy->getAnimController()->isStateExisted(CharacterState::pose))
                                           return begin();
                                       const EnemyConfig* config = enemy->getEnemyConfig();
                                       runFuncActionWithDelay(
                                           [config] {
                                               AudioSer::getInstance()->playEffect(
                                                   CommonSoundFilename::getEnemyPoseSoundFile(config->displayName));
                                           },
                                           config->poseSoundDelay);
                                       enemy->setCharacterStateWithCompleteFunc(CharacterState::pose, begin, false);
                                   }};
    make<EnemyWaitingPlayerToStartLoop>(enemy, pose)->setTargetEnemyAsParent();
}

void EnemyLoopManager::startLoop(BaseEnemy* enemy)
{
    // The count must be zero before the first normal loop, which is halved for that reason. The
    // once list is not waited for, so both passes run side by side.
    m_normalLoopCount = 0;
    startLoopForOnce(enemy);
    startLoopForNormal(enemy);
}

void EnemyLoopManager::startLoopForOnce(BaseEnemy* enemy)
{
    createLoopForEnemy({enemy, enemy->getEnemyChapterConfig()->onceLoopIds, {.once = true}, {}});
}

void EnemyLoopManager::startLoopForNormal(BaseEnemy* enemy)
{
    const EnemyChapterConfig* chapter = enemy->getEnemyChapterConfig();
    if (!chapter->hasNormalLoops)
        return;
    // Loop numbers start at 1: with three loops, 1 to 3 are valid, and 0 or 4 is logged and
    // replaced by 1.
    int number = enemy->getEnemyLoopTransition()->generateNextId();
    if (number < 1 || number > std::ssize(chapter->normalLoops)) {
        logBadRow("Chapter row %d has no normal loop %d.", chapter->chapterId, number);
        number = 1;
    }

    // The first loop is halved, so that the fight is soon under way. One without a step to play waits for the next
    // frame, or it would follow itself without end.
    const Function<void()> nextLoop = {this, [=, this] { startLoopForNormal(enemy); }};
    // The count goes up as the pass is built, so a first loop with nothing to play still uses up
    // the halving. The last lambda may capture by reference, since it is called before
    // createLoopForEnemy returns or not at all.
    createLoopForEnemy({enemy,
                        createLoopIdsFromECLoops(chapter->normalLoops[number - 1]),
                        {.halve = ++m_normalLoopCount == 1},
                        nextLoop},
                       [&] { runFuncActionWithDelay(nextLoop, 0); });
}

void EnemyLoopManager::startLoopForManual(BaseEnemy* enemy, Function<void()> onComplete)
{
    const EnemyChapterConfig* chapter = enemy->getEnemyChapterConfig();
    if (chapter->manualLoops.empty())
        return logBadRow("Chapter row %d has no manual loop.", chapter->chapterId);
    // onComplete is passed twice, so the caller hears of the end even when all steps are skipped,
    // and then within this very call. A row without manual loops is logged above and does not call
    // it.
    createLoopForEnemy({enemy, createLoopIdsFromECLoops(chapter->manualLoops), {.once = true}, onComplete}, onComplete);
}

void EnemyLoopManager::startLoopForDeadIfNeed(BaseEnemy* enemy)
{
    const EnemyChapterConfig* chapter = enemy->getEnemyChapterConfig();
    if (NegativeArtifactSystem::getInstance()->getPlayerData()->getShootLaserOnEnemyDead())
        chapter = ResConfigSer::getInstance()->getEnemyChapterConfig(dyingLaserChapterId);
    // Only the lookup for the curse can leave this empty, which is why the log names that row.
    if (!chapter)
        return logBadRow("The dying laser needs chapter row %d.", dyingLaserChapterId);
    // An enemy without dead loops gets an empty list, and nothing is played.
    createLoopForEnemy({enemy, createLoopIdsFromECLoops(chapter->deadLoops), {.once = true}, {}});
}
