/*
 * Turns one row of the step table into timed actions on an enemy. runEnemyStep draws the repeats,
 * works out a Step from them, looks the row's action type up in stepKinds and runs prepare, a wait
 * if the kind needs it, and the kind's start function as one pausable action. The way on to the
 * next step is either a timer at the end of that action or the `next` handed to the start
 * function, not both. Movers registered as limited actions run on until the prepare of the
 * following step stops them.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopSteps.h"
#include "Classes/Game/Game/Battle/EnemyAction/BadRowLog.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyActionBlinkAppear.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyActionCreateEnemy.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyActionLaser.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyAttackFromHighAir.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyBouncingMover.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyCrashBounceToPlayer.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyFaceMoveToPlayer.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyFollowPlayer.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyJumpAction.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyPostWallAction.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyRunHorAndVer.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyRushSlowDownToPlayer.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Common/EnemyBarrageConfig.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Common/EnemyLoopConfig.h"
#include "Classes/Game/Game/Effect/WalkingDust.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyLimitedTimeAction.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/ContinuousSoundMgr.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Service/Types/BulletId.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

constexpr float crashSpeed = 2500;
constexpr float longRush = 1000; // from here on its path is shown beforehand
constexpr float dustInterval = 0.05f;
constexpr float dustSettleSeconds = 3;

// A step with its repeats drawn. Only functions that the enemy keeps may hold one.
struct Step {
    BaseEnemy* enemy;
    // The delayed calls below keep this reference or a pointer to the row, so the row must outlive
    // the step.
    const EnemyLoopConfig& config;
    bool once;
    float seconds;
    float distance;
    float attackDelay;     // from the start of its animation to the blow
    Function<void()> next; // empty unless its action ends it

    // The repeats scale distance and seconds alike and so cancel out: 100 in 0.5 s gives 200, and
    // three repeats, 300 in 1.5 s, give 200 as well. No time gives 0 instead of a division by
    // zero.
    float speed() const { return seconds > 0 ? distance / seconds : 0; }
    const EnemyTraits& traits() const { return enemy->getEnemyConfig()->traits; }
};

void attachUntilNextStep(const Step& step, EnemyActionBase* action)
{
    action->setTargetEnemyAsParent();
    // Registered here, the action is ended by stopAllLimitedEnemyActions in the next prepare.
    if (!step.once)
        step.enemy->getEnemyLimitedTimeAction()->pushLimitedEnemyAction(action);
}

void faceMoveToPlayer(const Step& step)
{
    // Leaves before the leash is read, so actionData sets no limit for these enemies.
    if (step.traits().creepsSideways)
        return attachUntilNextStep(step, make<EnemyMoveHorzitonalToPlayer>(step.enemy, step.speed()));
    auto* creep = make<EnemyFaceMoveToPlayer>(step.enemy, step.speed());
    // Only a positive second number sets a limit; with 0 the creep keeps the one it was made with.
    if (const int leash = getVecValue(step.config.actionData, 1); leash > 0)
        creep->setMaxMoveDistance(float(leash));
    attachUntilNextStep(step, creep);
}

// The angle is taken once, as the step starts. The enemy then goes the row's full distance in a
// straight line, even if the player moves away meanwhile.
void moveToPlayer(const Step& step)
{
    const float angle = GameHelper::getEnemyToPlayerAngle(step.enemy, false);
    step.enemy->runMoveActionWithRecord(Vec2::polar(angle, step.distance), step.seconds);
}

void moveAhead(const Step& step)
{
    step.enemy->runMoveActionWithRecord(Vec2::polar(step.enemy->getTowardAngle(), step.distance), step.seconds);
    auto* dust = step.enemy->addChildRemoveOnDead(make<WalkingDust>(step.enemy, dustInterval));
    dust->startShow();
    // The node outlives the move, so that dust already raised can settle: after a move of 2 s it
    // stops making more and leaves at 5 s.
    dust->run({callAfter(step.seconds, [dust] { dust->stopShow(); }), wait(dustSettleSeconds), leave()});
}

void follow(const Step& step, EnemyFollowPlayer* follower)
{
    attachUntilNextStep(step, follower);
    follower->startFollow();
}

void followPlayer(const Step& step) { follow(step, make<EnemyFollowPlayer>(step.enemy, step.speed())); }

// The rhythm takes the row's actionTime as it stands, not step.seconds, which the repeats have
// multiplied. With 0.8 and five repeats the rhythm is still given 0.8, while the step lasts 4 s.
// No speed is used, so the kind doesn't ask for one.
void jumpFollowPlayer(const Step& step)
{
    const EnemyLoopConfig& row = step.config;
    follow(step, make<EnemyFollowPlayer>(step.enemy,
                                         EnemyFollowPlayer::Rhythm{row.actionTime, row.jumpTime1, row.jumpTime2}));
}

void runWander(const Step& step)
{
    auto* wander = make<EnemyWander>(step.enemy, step.speed(), step.config.actionSubType != 0);
    attachUntilNextStep(step, wander);
    // Only for the wander that attachUntilNextStep did not register, which the next prepare
    // therefore won't stop.
    if (step.once)
        wander->checkEnemyMoveStatus();
}

void runMove45(const Step& step) { EnemyMove45::show(step.enemy, step.speed()); }

// Parented to the enemy but, unlike the movers above, not registered here as a limited action. The
// same goes for runPostWall.
void runHorAndVer(const Step& step) { make<EnemyRunHorAndVer>(step.enemy, step.speed())->setTargetEnemyAsParent(); }

void runPostWall(const Step& step) { make<EnemyPostWallAction>(step.enemy, step.speed())->setTargetEnemyAsParent(); }

void jumpToNearBrick(const Step& step)
{
    const EnemyLoopConfig& row = step.config;
    EnemyJumpToNearBrick::show(step.enemy, row.jumpTime1, row.jumpTime2, row.jumpCells,
                               getJumpHeightTypeWithBrickCount(step.enemy, row.jumpCells));
}

void jumpToPlayer(const Step& step)
{
    const EnemyLoopConfig& row = step.config;
    EnemyJumpToPlayer::show(step.enemy, row.jumpTime1, row.jumpTime2, row.jumpCells, true,
                            getJumpHeightTypeWithBrickCount(step.enemy, row.jumpCells));
}

void jumpLRCloseToPlayer(const Step& step)
{
    EnemyJumpLRCloseToPlayer::show(step.enemy, step.config.jumpTime1, step.config.jumpTime2);
}

// Ends by its own action: runEnemyStep adds no timer for it, so the loop goes on only when `next`
// is called from there. The crash and the rush below work the same way.
void attackFromHighAir(const Step& step)
{
    make<EnemyAttackFromHighAir>(step.enemy, HighAirTargetType(step.config.actionSubType), step.next)
        ->setTargetEnemyAsParent();
}

// The speed is fixed, so the row's distance and time play no part and a row without them still
// crashes.
void crashBounceToPlayer(const Step& step)
{
    EnemyCrashBounceToPlayer::show(step.enemy, crashSpeed, step.next, step.config.barrageId);
}

// Needs at least four numbers in actionData, of which it reads the second as the kind of path, the
// third as the delay in milliseconds (800 becomes 0.8 s) and the fourth as a switch for
// reflecting.
void rushSlowDownToPlayer(const Step& step)
{
    const EnemyLoopConfig& row = step.config;
    EnemyRushSlowDownPara para = {
        .barrageId = row.barrageId,
        .reflect = row.actionData[3] != 0,
        .showReadyHint = step.distance > longRush,
        .readyDelay = float(row.actionData[2]) / 1000,
        .pathKind = EnemyRushSlowDownAngle(row.actionData[1]),
    };
    BattleHelper::adjustEnemyLoopFrequence(para.readyDelay, row.frequenceTag);
    // Both states come as a pair, first the ready one, then the rush. With any other count the
    // defaults of the struct stay.
    if (row.actionSpecAnims.size() == 2) {
        para.readyState = row.actionSpecAnims[0];
        para.rushState = row.actionSpecAnims[1];
    }
    if (step.traits().rushLeavesBullets) {
        // The bullet that splits lies three times as far apart.
        static constexpr std::pair<int, int> trails[] = {
            {BulletId::bigPellet, 1}, {BulletId::strawberry, 1}, {BulletId::smallSplitting, 3}};
        const auto [bullet, stretch] = trails[RandUtil::rand() % std::size(trails)];
        para.lineBulletId = bullet;
        // The trail gets denser by 25 with each chapter: in chapter 2 the spacing is 125, or 375
        // for the splitting bullet.
        para.lineBulletSpacing = float((175 - 25 * CommonData::getInstance()->getEnemyLoopChapter()) * stretch);
    }
    EnemyRushSlowDownToPlayer::show(step.enemy, step.distance, step.seconds, para, step.next);
}

void shootBarrage(const Step& step)
{
    current::battle()->getEnemyBarrageManager()->shootBarrageForEnemy(step.enemy, step.attackDelay, &step.config);
}

void shootLaser(const Step& step)
{
    EnemyActionShootLaser::show(step.enemy, step.config, step.seconds, step.attackDelay);
}

// A dead enemy doesn't attack. If its row ends by action, `next` is then not called and the loop
// stops here.
void uniqueAttack(const Step& step)
{
    if (!step.enemy->isDead())
        step.enemy->uniqueAttack(step.config.actionSubType, step.next);
}

void enemyTowardToPlayer(const Step& step) { step.enemy->setTowardToPlayer(); }

void enemyBlinkAppear(const Step& step)
{
    EnemyActionBlinkAppear::show(step.enemy, step.seconds, EnemyActionBlinkAppear::PosType(step.config.firstData));
}

// Both the count and the birth wait for the blow, and the enemy's pauses hold them back together,
// so the room doesn't count a brood before its time has come.
void breed(const Step& step, Function<void()> bringForth)
{
    step.enemy->runDelayFuncWithPauseTag(step.attackDelay, [enemy = step.enemy, bringForth] {
        current::roomData()->addBreedEnemyCount(enemy);
        bringForth();
    });
}

void createEnemys(const Step& step)
{
    breed(step, [step] {
        EnemyActionCreateEnemy::show(step.enemy, step.config.createEnemyId, step.config.createEnemyCount);
    });
}

void createEnemyWithPoint(const Step& step)
{
    // Refers into the table row, not into the Step, so it still holds when the delayed call runs
    // after this function has returned. The row must carry three numbers: what to breed, then the
    // two of the point.
    const std::vector<int>& data = step.config.actionData;
    breed(step, [enemy = step.enemy, &data] {
        BreedEnemyWithPoint::show(enemy, data[0], {float(data[1]), float(data[2])});
    });
}

// Says who calls `next`: the timer in runEnemyStep, the action itself, or whichever of them the
// row's completeType names.
enum class Ending { byTime, byAction, asTheRowSays };

struct StepKind {
    EnemyActionType type;
    void (*start)(const Step&);
    Ending ending = Ending::byTime;
    // A row whose speed comes to 0 or less is logged and played as a wait.
    bool needsSpeed = false;
    bool startsWithTheBlow = false; // not before its attack delay
};

using Type = EnemyActionType;

// A step of any other kind only plays its animation for its time.
constexpr StepKind stepKinds[] = {
    {Type::faceMoveToPlayer, faceMoveToPlayer},
    {Type::move, moveToPlayer},
    {Type::move2, moveAhead},
    {.type = Type::followPlayer, .start = followPlayer, .needsSpeed = true},
    {Type::jumpFollowPlayer, jumpFollowPlayer},
    {.type = Type::wander, .start = runWander, .needsSpeed = true},
    {.type = Type::move45, .start = runMove45, .needsSpeed = true},
    {.type = Type::horAndVer, .start = runHorAndVer, .needsSpeed = true},
    {.type = Type::postWall, .start = runPostWall, .needsSpeed = true},
    {Type::jumpToNearBrick, jumpToNearBrick},
    {Type::jumpToPlayer, jumpToPlayer},
    {Type::jumpLRClose, jumpLRCloseToPlayer},
    {Type::attackFromHighAir, attackFromHighAir, Ending::byAction},
    {Type::crashBounce, crashBounceToPlayer, Ending::byAction},
    {.type = Type::rushSlowDown, .start = rushSlowDownToPlayer, .ending = Ending::byAction, .needsSpeed = true},
    {Type::barrage, shootBarrage},
    {Type::shootLaser, shootLaser},
    {.type = Type::uniqueAttack, .start = uniqueAttack, .ending = Ending::asTheRowSays, .startsWithTheBlow = true},
    {Type::towardToPlayer, enemyTowardToPlayer},
    {Type::blinkAppear, enemyBlinkAppear},
    {Type::createEnemys, createEnemys},
    {Type::createEnemyWithPoint, createEnemyWithPoint},
};

// Ends by time, so a step that can't act still hands the loop on.
constexpr StepKind waiting = {Type::wait, [](const Step&) {}};

// The answer refers to a constant that lives as long as the program, which is why runEnemyStep may
// capture it by reference in a delayed call.
const StepKind& kindOf(const Step& step)
{
    const StepKind* kind = std::ranges::find(stepKinds, step.config.actionType, &StepKind::type);
    // Not logged, because plain waits aren't in the list and come through here too.
    if (kind == std::end(stepKinds))
        return waiting;
    if (kind->needsSpeed && step.speed() <= 0) {
        logBadRow("Step %d has no speed to move at.", step.config.loopId);
        return waiting;
    }
    return *kind;
}

// Where row and kind disagree the kind holds: else nobody would go on with the loop, or two would.
bool isManualCompleteLoop(const StepKind& kind, const EnemyLoopConfig& config)
{
    const bool asked = config.completeType == LoopCompleteType::byAction;
    if (kind.ending == Ending::asTheRowSays)
        return asked;
    // A barrage row marked byAction, for example, is logged and still ends by time.
    if (asked != (kind.ending == Ending::byAction))
        logBadRow("Step %d can't end as its row says.", config.loopId);
    return kind.ending == Ending::byAction;
}

// Must run before the step's start function: it stops the limited movers of the step before, and
// would stop this step's own if it came later.
void prepare(BaseEnemy* enemy, const EnemyLoopConfig& config)
{
    enemy->setEnableRepelInLoop(config.enableRepel);
    enemy->getEnemyLimitedTimeAction()->stopAllLimitedEnemyActions();
    enemy->getAnimController()->setCharacterState(config.actionAnim, config.appendAnim, config.animTimeScale);
    if (config.animFlip > LoopAnimFlip::keep) {
        // The flip is unlocked for this one call and locked again at once. A row that says keep
        // leaves the facing alone.
        enemy->setForcedFlipAble(true);
        enemy->setFlippedX(config.animFlip == LoopAnimFlip::mirrored);
        enemy->setForcedFlipAble(false);
    }
    // Set anew by each step, so it ends with the barrage. EnemyRepelHelper reads it: meanwhile
    // normal and light shots don't push the enemy, and it doesn't flinch.
    enemy->setInBarrageLoop(config.actionType == Type::barrage);
}

// The step's own sound, or for a barrage the enemy's attack sound once a wave.
void playSound(BaseEnemy* enemy, const EnemyLoopConfig& config)
{
    const bool fires = config.actionType == Type::barrage;
    // Silences the barrage altogether, even if the row names a sound of its own.
    if (fires && config.barrageFlag)
        return;
    if (!config.soundFile.empty() && config.soundTime > 0)
        return ContinuousSoundMgr::playAudio(config.soundFile, config.soundTime, enemy, 1);
    if (!config.soundFile.empty())
        return AudioSer::getInstance()->playEffect(config.soundFile);

    const std::string& attackSound = enemy->getEnemyConfig()->attackSoundFile;
    if (!fires || attackSound.empty())
        return;
    const EnemyBarrageConfig* barrage = ResConfigSer::getInstance()->getEnemyBarrageConfig(config.barrageId);
    // Without a barrage row, or with no waves in it, there is nothing to time the sound by, so the
    // enemy's normal attack sound is played.
    if (barrage && barrage->waveCount > 0)
        ContinuousSoundMgr::playAudio(attackSound, barrage->waveCount, barrage->waveInterval, enemy, 1);
    else
        enemy->playNormalAttackSound();
}

} // namespace

void runEnemyStep(BaseEnemy* enemy, const EnemyLoopConfig& config, EnemyStepMode mode, const Function<void()>& next)
{
    int repeats = RandUtil::randInt(config.ratioMin, config.ratioMax);
    // Rounding up keeps a single repeat from becoming none: 5 gives 3, 4 gives 2, 1 stays 1.
    if (mode.halve)
        repeats = (repeats + 1) / 2;
    // With an actionTime of 0.5, a firstDataValue of 80 and three repeats the step lasts 1.5 s and
    // covers 240. A negative time counts as 0.
    Step step = {
        .enemy = enemy,
        .config = config,
        .once = mode.once,
        .seconds = std::max(config.actionTime * float(repeats), 0.f),
        .distance = config.firstDataValue * float(repeats),
        .attackDelay = enemy->getEnemyAnimController()->getCharacterStateAttackDelay(config.actionAnim),
        .next = {},
    };
    // Has to come before kindOf, which tests the speed and so divides by the seconds.
    BattleHelper::adjustEnemyActionTime(enemy, &config, step.seconds);
    const StepKind& kind = kindOf(step);
    // Has to be settled before the actions are built, since they take a copy of the step with its
    // `next`.
    if (isManualCompleteLoop(kind, config))
        step.next = next;

    Action all = {
        call([enemy, &config] { prepare(enemy, config); }),
        wait(kind.startsWithTheBlow ? step.attackDelay : 0),
        call([step, &kind] { kind.start(step); }),
    };
    // The time of the step counts from the blow: with an attack delay of 0.4 and 1 s of action, a
    // kind that starts at once goes on after 1.4 s.
    if (!step.next)
        all += callAfter(step.attackDelay + step.seconds, next);
    enemy->runActionWithPauseTag(all);
    // Runs beside the action, so the sound falls on the blow whatever the kind is doing. A dead
    // enemy makes none.
    if (!enemy->isDead())
        enemy->runDelayFuncWithPauseTag(step.attackDelay, [enemy, &config] { playSound(enemy, config); });
}
