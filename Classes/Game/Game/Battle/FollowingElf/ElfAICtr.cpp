/*
 * Runs one elf as a state machine: the states are built once and reused, mUpdate goes to the
 * current one, and each change leaves the old state before entering the new. Apart from that, an
 * elf with a laser has a timer that breaks into whatever state it is in to shoot. The follow point
 * and the target come from the FollowingElfSystem, which is held weakly and may be gone.
 */
#include "Classes/Game/Game/Battle/FollowingElf/ElfAICtr.h"
#include "Classes/Game/Game/Battle/FollowingElf/ElfSpriteBase.h"
#include "Classes/Game/Game/Battle/FollowingElf/ElfStates.h"
#include "Classes/Game/Game/Battle/FollowingElf/FollowingElfSystem.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"

namespace {

constexpr float shortestLaserPause = 1.5f;
constexpr float longestLaserPause = 2.5f;

} // namespace

// The states must stand in the order of ElfStateType, because its value is the index into
// m_states.
ElfAICtr::ElfAICtr(ElfSpriteBase* elf)
    : m_elf(elf),
      m_system(FollowingElfSystem::instanceFollowingElfSystem), m_states{
                                                                    std::make_unique<ElfStateIdle>(*this),
                                                                    std::make_unique<ElfStateFollowPlayer>(*this),
                                                                    std::make_unique<ElfStateFollowEnemy>(*this),
                                                                    std::make_unique<ElfStateRushToEnemy>(*this),
                                                                    std::make_unique<ElfStateShootLaser>(*this),
                                                                }
{
    elf->setPosition(getFollowPoint());
    const FollowingElfSystem* system = m_system;
    const bool shoots = system && system->isAttackTypeLaser() && GameRoot::getInstance()->isBattleGaming();
    // m_type is idle already, so this first change calls exit() on an idle state that was never
    // entered.
    changeState(shoots ? ElfStateType::followPlayer : ElfStateType::idle);
    if (shoots)
        checkShootLaser();
}

ElfAICtr::~ElfAICtr() = default;

void ElfAICtr::mUpdate() { m_states[int(m_type)]->mUpdate(); }

void ElfAICtr::changeState(ElfStateType type, BaseEnemy* target)
{
    m_states[int(m_type)]->exit();
    // This must be set before enter(), which may itself change the state when it gets no target;
    // that inner change then leaves the right one.
    m_type = type;
    m_states[int(m_type)]->enter(target);
}

void ElfAICtr::idleFor(float seconds)
{
    changeState(ElfStateType::idle);
    static_cast<ElfStateIdle&>(*m_states[int(ElfStateType::idle)]).holdBack(seconds);
}

BaseEnemy* ElfAICtr::getTargetEnemy() const
{
    const FollowingElfSystem* system = m_system;
    return system ? system->getTargetEnemy() : nullptr;
}

Vec2 ElfAICtr::getFollowPoint() const
{
    const FollowingElfSystem* system = m_system;
    // Without the system the offset is zero, and the elf goes to the mage's middle.
    return current::mage()->getBodyCenterPoint() +
           (system ? system->getElfFollowingOffsetPoint(m_elf->getIndex()) : Vec2());
}

void ElfAICtr::checkShootLaser()
{
    if (BaseEnemy* target = getTargetEnemy(); target && target->getLoopStarted())
        changeState(ElfStateType::shootLaser, target);
    // The pace shortens the pause: a draw of 2 seconds at pace 2 gives 1 second.
    const float pause = RandUtil::randFloat(shortestLaserPause, longestLaserPause) / getElfPace();
    LogUtil::log("tag_elf shootlaser: interval:%.2f  elfHurtFrequency:%.2f", pause, getElfPace());
    // The timer is set again whether or not there was a shot, so a missing target costs one turn
    // only.
    m_elf->runFuncActionWithDelay({this, &ElfAICtr::checkShootLaser}, pause);
}
