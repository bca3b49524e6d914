/*
 * Ties a node of behaviour to an enemy that it holds only weakly. Every frame checkPause compares
 * the enemy's pause state with its own and calls pauseAction or resumeAction on a change. By
 * default these hold the motion started by createSpeedActionForTargetEnemy, and a subclass that
 * overrides them takes over that duty.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Util/Assertion.h"
#include "engine/node/Events.h"

EnemyActionBase::EnemyActionBase(BaseEnemy* enemy) : m_enemy(enemy)
{
    everyFrame("checkPause", [this] { checkPause(); });
    notices::observe(this, GameEvent::ENEMY_WILL_DEAD, {this, &EnemyActionBase::onEnemyWillDead}, enemy);
}

BaseEnemy* EnemyActionBase::enemy() const { return m_enemy; }

void EnemyActionBase::setTargetEnemyAsParent()
{
    if (expect(enemy() && !getParent()))
        enemy()->addChildRemoveOnDead(this);
}

void EnemyActionBase::setTargetEnemyAsParentAndStayTime(float seconds)
{
    setTargetEnemyAsParent();
    removeSelfWithDelay(seconds);
}

void EnemyActionBase::checkPause()
{
    // Once the enemy is gone, the last pause state simply stays.
    if (!enemy() || m_paused == enemy()->isPaused())
        return;
    m_paused = !m_paused;
    m_paused ? pauseAction() : resumeAction();
}

void EnemyActionBase::pauseAction() { m_speedAction.pause(); }

void EnemyActionBase::resumeAction() { m_speedAction.resume(); }

void EnemyActionBase::createSpeedActionForTargetEnemy(Action action, bool removeWhenDone)
{
    // Added last, so all steps of the caller run before the node goes.
    if (removeWhenDone)
        action += call({this, &Node::removeSelf});
    m_speedAction = enemy()->runActionWithPauseTag(action);
}
