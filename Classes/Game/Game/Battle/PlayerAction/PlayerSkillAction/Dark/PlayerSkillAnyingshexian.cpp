/*
 * Holds a beam from the mage on one enemy for a second and hurts it in small ticks. play() picks
 * and marks a target, then starts the beam, the hurt timer and the updates. update() keeps the
 * beam aimed and calls finishLaser() when the time is up or the target is lost. Target and beam
 * may vanish at different times, so each step asks for them again.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Dark/PlayerSkillAnyingshexian.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyRepelHelper.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/DarkLaser.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/Cells/MarkNodeMgr.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Util/LogUtil.h"

namespace {

constexpr float beamSeconds = 1;
constexpr int ticks = 50;

} // namespace

// Whole numbers: a hurt of 520 gives 10 a tick and 500 in all.
PlayerSkillAnyingshexian::PlayerSkillAnyingshexian(int hurt) : m_tickHurt(hurt / ticks)
{
    m_useBigSkillSound = true;
    LogUtil::log("##_updateHurt:%d", m_tickHurt);
}

void PlayerSkillAnyingshexian::play()
{
    PlayerSkillEffectBase::play();
    // The skill can be played again, so what the last beam left behind is reset first.
    m_ticks = 0;
    m_elapsed = 0;
    m_laser = {};
    findTargetEnemy();

    BaseEnemy* target = m_target;
    if (!target) {
        LogUtil::log("##没有找到目标...不显示激光...");
        // Switched off before finishLaser() reports the end of the action.
        m_showPlayingHint = m_flashEnabled = m_enablePlayTwoTimes = false;
        return finishLaser();
    }
    m_laser = add(make<DarkLaser>(spell::beamWidth, 0, true));
    // The beam must be aimed before startHurtEnemy(), which takes the push's direction from its
    // angle.
    turnLaserToEnemy(target);
    startHurtEnemy(target);
    startUpdates();
}

void PlayerSkillAnyingshexian::findTargetEnemy()
{
    // The mark of an earlier target is taken back before m_target is overwritten, or it would stay
    // on that enemy.
    checkUnmarkTargetEnemy();
    MarkNodeMgr* marks = current::battle()->getMarkDarkLaserTargetMgr();
    m_target = current::battle()->getEnemyTargetFinder()->getSkillDefaultAttackEnemy(
        false, [=](BaseEnemy* enemy) { return marks->isMarkedNode(enemy); });
    if (const BaseEnemy* target = m_target)
        marks->markNode(target);
}

void PlayerSkillAnyingshexian::checkUnmarkTargetEnemy()
{
    if (const BaseEnemy* target = m_target)
        current::battle()->getMarkDarkLaserTargetMgr()->unmarkNode(target);
}

// While the beam shrinks away it still follows its target.
void PlayerSkillAnyingshexian::update(float dt)
{
    m_elapsed += dt;
    BaseEnemy* target = m_target;
    const bool held = target && target->isEnableHurt();
    // Called in each frame while the beam shrinks; finishLaser() returns at once after the first
    // time.
    if (!held || m_elapsed >= beamSeconds)
        finishLaser();
    // A lost target is forgotten only now, because finishLaser() still needs it to remove the
    // mark.
    if (held)
        turnLaserToEnemy(target);
    else
        m_target = {};
}

void PlayerSkillAnyingshexian::turnLaserToEnemy(BaseEnemy* target)
{
    if (DarkLaser* laser = m_laser) {
        // The start moves with the mage, so it is set before the way to the target is measured
        // from it.
        laser->setPosition(current::mage()->getSkillEnergyPoint());
        const Vec2 way = target->getCenterBonePoint() - laser->getPosition();
        laser->setLengthAndAngle(way.length(), way.heading());
    }
}

void PlayerSkillAnyingshexian::startHurtEnemy(BaseEnemy* target)
{
    // A tick every 0.02 seconds.
    every(beamSeconds / ticks, "hurt", [this] { updateHurtEnemy(); });
    EnemyRepelHelper::laserRepel(target, RepelType::huge, m_laser.get()->getAngle(), beamSeconds);
}

void PlayerSkillAnyingshexian::updateHurtEnemy()
{
    BaseEnemy* target = m_target;
    const DarkLaser* laser = m_laser;
    // Light and sound come with the first tick only, or they would start 50 times in a second.
    const bool first = ++m_ticks == 1;
    if (target && laser)
        HurtEnemy::hurtEnemyWithAngle(target, {.hurt = m_tickHurt, .showLight = first, .playSound = first},
                                      laser->getAngle());
}

void PlayerSkillAnyingshexian::finishLaser()
{
    if (getActionFinished())
        return;
    // The action counts as finished while the beam is still shrinking. The hurt stops here too,
    // but the updates run until the beam is gone, to keep it aimed.
    onActionFinished();
    checkUnmarkTargetEnemy();
    stopTimer("hurt");
    if (DarkLaser* laser = m_laser)
        laser->runDisappearAction([this] { stopUpdates(); });
}
