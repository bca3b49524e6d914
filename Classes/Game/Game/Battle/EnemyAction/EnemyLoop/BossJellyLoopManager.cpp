/*
 * Drives the jelly boss through two phases. In the first, contacts reported by the mover count up
 * to a shed jelly and then to a series of blinks, after which the count starts anew. Each frame
 * update checks whether the boss is the last of its kind, and if so the manual loop takes over for
 * good, though a blink under way is finished first. The mover is replaced whenever the speed
 * changes, with the heading handed over through the enemy.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/BossJellyLoopManager.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyBouncingMover.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/CommonSoundFilename.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Util/RandUtil.h"

namespace {

constexpr float bounceSpeed = 500;
constexpr int sheddingBounce = 2;
constexpr int smallJellyId = 80;
constexpr int smallJellyChapter = 2;
constexpr int blinkCount = 3;
constexpr float hiddenSeconds = 1;
constexpr float shownSeconds = 0.5f;
constexpr float vanishSoundDelay = 0.25f;
constexpr float manualLoopGap = 0.1f;

int blinkBarrageId(bool firstRun)
{
    // A first run counts as chapter 1 and gets 101. Chapter 2 gets 102, and chapter 3 or any other
    // gets 103.
    const int chapter = firstRun ? 1 : CommonData::getInstance()->getEnemyLoopChapter();
    return chapter == 1 ? 101 : chapter == 2 ? 102 : 103;
}

} // namespace

void BossJellyLoopManager::startLoop(BaseEnemy* enemy)
{
    const bool firstRun = LocalDataSer::getInstance()->getValue(LocalDataType::firstRun) != 0;
    m_enemy = enemy;
    m_canSpawn = !firstRun;
    m_blinkBarrageId = blinkBarrageId(firstRun);
    m_speed = bounceSpeed;
    BattleHelper::adjustEnemyMoveVelocity(m_speed, 0.5f);
    resetCOTimes();
    move45(m_speed);
    startUpdates();
}

void BossJellyLoopManager::update(float)
{
    if (GameHelper::getLiveEnemyCountWithEnemyID(m_enemy->getEnemyId()) != 1)
        return;
    m_lastOfItsKind = true;
    // Without this the switch would be made again on the next frame. During a blink only the flag
    // is set, and endBlinking starts the second loop.
    stopUpdates();
    if (!m_blinking)
        startSecondLoop();
}

void BossJellyLoopManager::resetCOTimes()
{
    m_bounces = 0;
    m_bouncesUntilBlink = RandUtil::randInt(3, 5);
}

void BossJellyLoopManager::move45(float speed)
{
    m_enemy->getAnimController()->setCharacterState(CharacterState::run);
    EnemyMove45* move = EnemyMove45::show(m_enemy, speed);
    move->setOnContactObstacleFunc({this, &BossJellyLoopManager::onContactObstacle});
    m_move = move;
}

void BossJellyLoopManager::stopMove()
{
    // m_move is emptied before the mover is taken down, so a second call finds nothing to do.
    if (EnemyMove45* move = std::exchange(m_move, {})) {
        move->stopAction();
        move->removeSelf();
    }
}

void BossJellyLoopManager::stopAndReMove(float speed)
{
    // The heading must be read before stopMove empties m_move. It is kept in whole degrees, so
    // 44.9 becomes 44.
    if (const EnemyMove45* move = m_move)
        m_enemy->setRefValue(BaseEnemy::RefValueType::moveAngle, int(toDegrees(move->getCurrentMoveAngle())));
    stopMove();
    move45(speed);
}

void BossJellyLoopManager::onContactObstacle(float angle)
{
    // Bounces during the blinks do not count, or a second series could start inside the first.
    if (m_blinking)
        return;
    // With a limit of 4, bounce 2 sheds a jelly and bounce 4 starts the blinks. The limit is at
    // least 3, so the shedding comes first.
    if (++m_bounces == m_bouncesUntilBlink)
        blinkOnSamePath();
    else if (m_bounces == sheddingBounce && m_canSpawn && !isTooCrowdedToBreed())
        createEnemy(angle + pi);
}

void BossJellyLoopManager::createEnemy(float angle)
{
    BaseEnemy* jelly = current::battle()->createEnemyForBattle(smallJellyId, m_enemy->getMapPos(),
                                                               m_enemy->getPosition(), false, smallJellyChapter);
    if (!jelly)
        return;
    // The angle must be set before startLoop. The small jelly leaves opposite to the angle of the
    // contact.
    jelly->setRefValue(BaseEnemy::RefValueType::moveAngle, int(toDegrees(angle)));
    jelly->startLoop();
}

// It ignores pauses, since the boss is held while it shows itself.
void BossJellyLoopManager::blinkOnSamePath()
{
    const BaseAnimController* skeleton = m_enemy->getAnimController();
    Action blinks;
    // One blink is vanishing, a second out of sight, returning and half a second in view. The
    // waits include the lengths of the animations, so each step begins after the one before has
    // played out.
    for (int blink = 0; blink < blinkCount; ++blink)
        blinks += {
            call({this, [=, this] { disappear(blink); }}),
            wait(skeleton->getStateAnimDuration(CharacterState::blink) + hiddenSeconds),
            call({this, [=, this] { appear(blink); }}),
            wait(skeleton->getStateAnimDuration(CharacterState::appear) + shownSeconds),
            call({this,
                  [=, this] {
                      if (m_lastOfItsKind || blink == blinkCount - 1)
                          endBlinking();
                  }}),
        };
    m_enemy->setEnablePause(false);
    m_blinking = m_enemy->run(blinks, GameEntity::stopOnDeadTag);
}

void BossJellyLoopManager::disappear(int blink)
{
    runFuncActionWithDelay([] { AudioSer::getInstance()->playEffect(CommonSoundFilename::ENEMY_DISAPPEAR_FILE); },
                           vanishSoundDelay);
    const auto slipAway = [=, this] {
        m_enemy->setVisible(false);
        m_enemy->disableBodyPhysics();
        holdStill(false);
        // The fast mover is made once and serves all hidden stretches: at a speed of 500 it runs
        // at 1000. The last return puts the normal speed back.
        if (blink == 0)
            stopAndReMove(2 * m_speed);
    };
    m_enemy->setCharacterStateWithCompleteFunc(CharacterState::blink, {this, slipAway}, false);
}

void BossJellyLoopManager::appear(int blink)
{
    m_enemy->setVisible(true);
    m_enemy->recoverBodyPhysics();
    // It stays held while it fires and through the start of the next blink, until slipAway lets it
    // go. After the last blink bounceOn does that.
    holdStill(true);

    const auto fire = [this] {
        current::battle()->getEnemyBarrageManager()->createDefaultBarrage(m_blinkBarrageId,
                                                                          m_enemy->getBodyCenterPoint());
        m_enemy->playNormalAttackSound();
    };
    const auto bounceOn = [this] {
        holdStill(false);
        stopAndReMove(m_speed);
    };
    // The last return fires nothing and goes back to bouncing, so a full series of three blinks
    // fires twice.
    if (blink == blinkCount - 1)
        return m_enemy->setCharacterStateWithCompleteFunc(CharacterState::appear, {this, bounceOn}, false);
    AudioSer::getInstance()->playEffect(CommonSoundFilename::ENEMY_APPEAR_FILE);
    m_enemy->setCharacterStateWithCompleteFunc(CharacterState::appear, {this, fire}, false);
}

void BossJellyLoopManager::holdStill(bool hold)
{
    // Acting only on a change pairs one pauseAll with one resumeAll, however often the same value
    // is asked for.
    if (std::exchange(m_holding, hold) != hold)
        hold ? m_enemy->pauseAll(false) : m_enemy->resumeAll();
}

void BossJellyLoopManager::endBlinking()
{
    // When the boss has become the last of its kind, this drops the blinks still to come. It also
    // empties m_blinking, so that bounces count again.
    m_blinking.stop();
    // A series cut short after the first or second return still has the boss held, and the second
    // loop needs it free.
    holdStill(false);
    m_enemy->setEnablePause(true);
    resetCOTimes();
    if (m_lastOfItsKind)
        startSecondLoop();
}

void BossJellyLoopManager::startSecondLoop()
{
    stopMove();
    runManualLoop();
}

void BossJellyLoopManager::runManualLoop()
{
    // The gap comes before each round. It also breaks the chain when the loop has no step to play,
    // since then the completion is called at once.
    m_enemy->runDelayFuncWithPauseTag(manualLoopGap,
                                      {this, [this] {
                                           startLoopForManual(m_enemy, {this, &BossJellyLoopManager::runManualLoop});
                                       }});
}
