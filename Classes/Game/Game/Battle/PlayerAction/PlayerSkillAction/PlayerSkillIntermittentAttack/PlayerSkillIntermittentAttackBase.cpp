/*
 * Runs a necklace's attacks as one timed sequence and chooses the enemy they share. play() queues
 * a call of updateCreateSkill() for each attack and then finishes the spell. The overrides get
 * their enemy from getTargetEnemy(), which marks it in a list held by the battle, so that
 * necklaces playing at the same time spread over different enemies.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillIntermittentAttack/PlayerSkillIntermittentAttackBase.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/MarkNodeMgr.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Util/Assertion.h"
#include "engine/app/Loop.h"

namespace {

constexpr float markSeconds = 1; // for so long the other necklaces prefer another enemy

} // namespace

PlayerSkillIntermittentAttackBase::PlayerSkillIntermittentAttackBase(int count, float interval)
    : m_count(count), m_interval(interval)
{
    m_showPlayingHint = m_enablePlayTwoTimes = m_flashEnabled = false;
}

void PlayerSkillIntermittentAttackBase::play()
{
    PlayerSkillEffectBase::play();
    expect(m_count >= 1);
    // The first attack waits a frame, so an override of play() can still prepare things after
    // calling this one.
    Action attacks = wait(frameInterval);
    for (int i = 0; i < m_count; ++i)
        attacks += {call([=, this] { updateCreateSkill(i); }), wait(m_interval)};
    // The wait after the last attack counts too: 3 attacks at 0.25 finish after 0.75 seconds and a
    // frame.
    run({attacks, call([this] { onActionFinished(); })});
}

BaseEnemy* PlayerSkillIntermittentAttackBase::getTargetEnemy()
{
    // While m_target still holds an enemy no other is sought, even if the answer is null.
    if (BaseEnemy* target = m_target)
        return !target->isDead() && target->isEnableHurt() ? target : nullptr;

    const EnemyTargetFinder* finder = current::battle()->getEnemyTargetFinder();
    MarkNodeMgr* marks = current::battle()->getMarkXianglianAttackingEnemy();
    BaseEnemy* target =
        finder->getSkillDefaultAttackEnemy(false, [=](BaseEnemy* enemy) { return marks->isMarkedNode(enemy); });
    // If every candidate is marked, a marked one is better than no attack.
    if (!target)
        target = finder->getSkillDefaultAttackEnemy(false);
    if (target) {
        m_target = target;
        marks->markNode(target);
        runFuncActionWithDelay([=] { marks->unmarkNode(target); }, markSeconds);
    }
    return target;
}
