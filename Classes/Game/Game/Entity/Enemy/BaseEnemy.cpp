/*
 * Builds an enemy from its two table rows, readies it for battle, and serves its behaviour with
 * points, facing and counted pauses. The constructor needs only the rows; onBattleReady() also
 * needs the battle and the map, and leaves the body box off until startLoop() switches it on and
 * hands over to the loop manager. Actions started through runActionWithPauseTag() share one tag,
 * by which pauseAll() and resumeAll() find them.
 */
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopManager.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopMgrFactory.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopTransition.h"
#include "Classes/Game/Game/Common/EnemyChapterConfig.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Effect/HurtEnemyNumberEffect.h"
#include "Classes/Game/Game/Entity/CharacterMoveInfo.h"
#include "Classes/Game/Game/Entity/CharacterShader.h"
#include "Classes/Game/Game/Entity/CharacterShadowMgr.h"
#include "Classes/Game/Game/Entity/Enemy/DoupengEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyContactObstacleCallback.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyLimitedTimeAction.h"
#include "Classes/Game/Game/Entity/Enemy/QuestionEnemy.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/EnemyHPManager.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/Assertion.h"
#include <algorithm>
#include <climits>

namespace {

constexpr Size footBox = {75, 37.5f};

// An enemy that begins with one of these holds its first frame until its loops start.
constexpr CharacterState entrances[] = {CharacterState::appear, CharacterState::pose, CharacterState::bigJumpUp};

// Stands in for a row that the table lacks: an enemy that does nothing.
struct IdleChapterConfig : EnemyChapterConfig {
    // Rates are factors, so 1 leaves the HP as the HP manager gives it.
    IdleChapterConfig() { hpRate = speedRate = 1; }
};

} // namespace

BaseEnemy* BaseEnemy::create(EnemyType type, int enemyId, int chapter)
{
    const ResConfigSer* tables = ResConfigSer::getInstance();
    const EnemyConfig* config = tables->getEnemyConfig(enemyId);
    if (!config) {
        writeLog("enemy_config.xml has no enemy %d.", enemyId);
        return nullptr;
    }
    const EnemyChapterConfig* behaviour =
        tables->getEnemyChapterConfig(CommonHelper::getEnemyChapterId(enemyId, chapter));
    if (!behaviour) {
        writeLog("enemy_chapter_config.xml has no row for enemy %d in chapter %d.", enemyId, chapter);
        behaviour = service<IdleChapterConfig>();
    }

    if (config->traits.body == EnemyTraits::Body::ringedByGears)
        return make<DoupengEnemy>(type, config, behaviour);
    if (config->traits.body == EnemyTraits::Body::questionMark)
        return make<QuestionEnemy>(type, config, behaviour);
    return make<BaseEnemy>(type, config, behaviour);
}

BaseEnemy* BaseEnemy::create(EnemyType type, int enemyId)
{
    return create(type, enemyId, CommonData::getInstance()->getEnemyLoopChapter());
}

BaseEnemy::BaseEnemy(EnemyType type, const EnemyConfig* config, const EnemyChapterConfig* chapterConfig)
    : m_type(type), m_enemyId(config->monsterId), m_config(config), m_chapterConfig(chapterConfig),
      m_obstacleCallback(make<EnemyContactObstacleCallback>()), m_limitedActions(make<EnemyLimitedTimeAction>())
{
    setEntityType(EntityType::enemy);

    // The skeleton stands on the enemy's origin, and turns about a point above it.
    m_controller = make<EnemyAnimController>(this);
    // The node is raised by the pivot and the skeleton lowered by as much, so an unturned enemy
    // keeps its feet on the origin: a height of 200 and a ratio of 0.4 put the node at 80 and the
    // skeleton at -80 within it.
    const float pivot = m_controller->getAnimSize().height * config->rotateCenterRatio;
    m_rotationNode = addChildRetainOnDead(make<BaseNode>());
    m_rotationNode->setPosition({0, pivot});
    m_rotationNode->add(m_controller, {.at = {0, -pivot}});
    setAnimController(m_controller, config->bodySizeRatio);
    adjustTexture();
}

void BaseEnemy::adjustTexture()
{
    if (!m_config->isElite() || m_config->isSkeletonExisted())
        return;
    getCharacterShader()->setShaderForever(ShaderType::gold);
    // Gold has to become the origin as well, or the first hit flash would end in the plain look.
    getCharacterShader()->setOriginProgram(m_controller->getProgram());
}

void BaseEnemy::initCharacterState()
{
    m_controller->setCharacterState(m_config->defaultAnim);
    if (std::ranges::count(entrances, m_config->defaultAnim))
        m_controller->setSpeed(0);
}

void BaseEnemy::onBattleReady()
{
    createCharacterShadowMgr();
    tiePhysics();
    // Must follow tiePhysics(), which has only just made the box that is switched off here.
    disableBodyPhysics();

    // Capped while still a double, because converting a number beyond INT_MAX to int is undefined:
    // 3,000,000,000 ends as 2,147,483,647.
    const double hp =
        float(current::battle()->getEnemyHPManager()->getEnemyRealHP(m_enemyId)) * m_chapterConfig->hpRate;
    initOrResetFullHP(int(std::min<double>(hp, INT_MAX))); // the endless mode has no last lap

    m_loopManager = addChildRetainOnDead(EnemyLoopMgrFactory::createEnemyLoopManager(this));
    m_loopTransition =
        EnemyLoopTransitionFactory::createEnemyLoopTransition(this, m_chapterConfig->normalLoopTransition);
    m_hurtNumbers = make<HurtEnemyNumberEffect>()->show(this);
}

void BaseEnemy::createCharacterShadowMgr()
{
    const int z = isGroundEntity() ? mapZ::entityShadows : mapZ::flyingShadows;
    m_shadow = current::mapParent()->addChildWithZorderTag(make<CharacterShadowMgr>(this), z);
}

void BaseEnemy::tiePhysics()
{
    // The foot box has a fixed size, while the body box grows with the skeleton: a height of 200
    // and a ratio of 0.5 give 100. An enemy that is not shootAble gets no body box here.
    createGroundPhysics(footBox, isGroundEntity() ? PhysicsKind::groundEnemyFoot : PhysicsKind::flyingEnemyFoot);
    if (!m_config->shootAble)
        return;
    const Size size = getCharacterSize();
    const Size ratios = m_config->physicsSizeRatio;
    createBodyPhysics({size.width * ratios.width, size.height * ratios.height}, PhysicsKind::enemyBody,
                      {0, size.height * m_config->physicsCenterOffsetRatio});
}

void BaseEnemy::startLoop()
{
    if (isDead() || !expect(m_loopManager))
        return;
    recoverBodyPhysics();
    m_loopManager->readyLoop(this);
}

bool BaseEnemy::isGroundEntity() const { return m_config->ground; }

EnemyContactObstacleCallback* BaseEnemy::getContactObstacleCallback() const { return m_obstacleCallback; }

EnemyLimitedTimeAction* BaseEnemy::getEnemyLimitedTimeAction() const { return m_limitedActions; }

CharacterShadowMgr* BaseEnemy::getCharacterShadowMgr() const { return m_shadow; }

EnemyLoopTransitionBase* BaseEnemy::getEnemyLoopTransition() const { return m_loopTransition; }

HurtEnemyNumberEffect* BaseEnemy::getHurtEnemyNumberEffect() const { return m_hurtNumbers; }

Vec2 BaseEnemy::getShootPoint() const
{
    // Just the height of the chosen centre is used. The point stays straight above the origin, so
    // a sideways offset of the bone does not move it.
    const Vec2 center =
        m_config->useBodyCenterAsShootCenter ? getChildCenterBonePoint() : m_controller->getShootCenterPoint();
    return getPosition() + Vec2(0, center.y);
}

Vec2 BaseEnemy::getShadowPoint() const
{
    // In the air the shadow travels apart from the enemy, so its own place counts. The enemy's
    // position serves before the shadow is made and after it is gone.
    const Node* shadow = m_shadow.get();
    return (shadow ? shadow : this)->getPosition();
}

Vec2 BaseEnemy::getHeadPoint() const
{
    const Vec2 pivot = m_rotationNode->getPosition();
    // The head turns about the pivot, so its reach counts from there: a height of 200, a ratio of
    // 0.9 and a pivot at 80 give 100. At a heading of pi / 2 the head is then 180 above the
    // origin.
    const float reach = getCharacterSize().height * m_config->headHeightRatio - pivot.y;
    return getPosition() + pivot + Vec2::polar(m_towardAngle, reach);
}

Vec2 BaseEnemy::getAimedPoint() const
{
    // Without a body box the centre bone is the target.
    const Node* box = getBodyPhysicsNode();
    return box ? getPosition() + box->getPosition() : getCenterBonePoint();
}

Vec2 BaseEnemy::getCreateEnemyPoint() const
{
    return getPosition() + m_controller->getBonePoint(m_config->traits.breedBone);
}

float BaseEnemy::getGunMuzzleDistance() const { return float(m_config->gunDistance) * getEnemyScale(this); }

Vec2 BaseEnemy::getGunMuzzleShootPointWithAngle(float angle) const
{
    return getShootPoint() + Vec2::polar(angle, getGunMuzzleDistance());
}

Vec2 BaseEnemy::prejudgeMovePointWithTime(float seconds) const
{
    // The interrupted record may still hold seconds to walk, but during a pause none of them are
    // walked.
    return isPaused() ? Vec2() : CharacterEntity::prejudgeMovePointWithTime(seconds);
}

void BaseEnemy::setFlippedX(bool lookLeft)
{
    // The base class takes true as mirrored. A skeleton drawn looking right is mirrored to look
    // left (true == true), and one drawn looking left is mirrored to look right (false == false).
    if (m_config->enableFlip || m_forcedFlipAble)
        CharacterEntity::setFlippedX(lookLeft == m_config->traits.drawnLookingRight);
}

void BaseEnemy::setTowardAngle(float angle)
{
    // Kept even when the picture does not turn, since getHeadPoint() works from it.
    m_towardAngle = angle;
    if (m_config->enableRotate)
        m_rotationNode->setRotation(rotationForHeading(angle));
}

void BaseEnemy::setTowardToPlayer()
{
    const float angle = GameHelper::getEnemyToPlayerAngle(this, false);
    setFlippedXWithAngle(angle);
    setTowardAngle(angle);
}

void BaseEnemy::onMoveBlocked(Vec2 velocity, float reflectedAngle)
{
    m_obstacleCallback->onContactObstacle(velocity, reflectedAngle);
}

void BaseEnemy::pauseAll(bool pauseAnimation)
{
    // Comes before the count is checked, so that a second pause can still stop an animation that
    // the first one left running. The actions and the move are held just once, when the count goes
    // from 0 to 1.
    if (pauseAnimation)
        m_controller->pauseAnimation();
    if (++m_pauseCount > 1)
        return;
    for (RunningAction action : getActions(pausableTag))
        action.pause();
    getMoveInfo()->pause();
}

void BaseEnemy::resumeAll()
{
    // Two pauses need two resumes: the count goes from 2 to 1 and nothing stirs, then to 0 and
    // everything goes on. A resume without a pause is ignored, which keeps the count from turning
    // negative and spares CharacterMoveInfo::resume() a call that it does not expect.
    if (m_pauseCount == 0 || --m_pauseCount > 0)
        return;
    for (RunningAction action : getActions(pausableTag))
        action.resume();
    getMoveInfo()->resume();
    m_controller->resumeAnimation();
}

RunningAction BaseEnemy::runActionWithPauseTag(Action action, float speed)
{
    RunningAction running = run(std::move(action), pausableTag);
    running.setSpeed(isDead() ? 0 : speed); // its first, instant steps still happen: a dead loop lives on them
    // An action begun during a pause was not there when pauseAll() went through the tag, so it is
    // held here, and the last resumeAll() releases it with the others. A dead enemy does not count
    // as held; the speed of 0 stops its actions instead.
    if (isHeld())
        running.pause();
    return running;
}

RunningAction BaseEnemy::runDelayFuncWithPauseTag(float delay, Function<void()> function)
{
    return runActionWithPauseTag({wait(delay), call(std::move(function))});
}

void BaseEnemy::setCharacterStateWithCompleteFunc(CharacterState state, Function<void()> onComplete, bool pausable)
{
    m_controller->setCharacterState(state);
    // The callback hangs on a wait as long as the animation, not on the animation itself. If
    // pausable, that wait carries the shared tag, so a pause delays the callback too.
    const float seconds = m_controller->getStateAnimDuration(state);
    if (pausable)
        runDelayFuncWithPauseTag(seconds, std::move(onComplete));
    else
        runFuncActionWithDeadTag(seconds, std::move(onComplete));
}

void BaseEnemy::playNormalAttackSound() const
{
    if (!m_config->attackSoundFile.empty())
        AudioSer::getInstance()->playEffect(m_config->attackSoundFile);
}
