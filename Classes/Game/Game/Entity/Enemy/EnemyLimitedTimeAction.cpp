/*
 * Holds actions weakly, so one that has already gone is simply skipped.
 */
#include "Classes/Game/Game/Entity/Enemy/EnemyLimitedTimeAction.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"

void EnemyLimitedTimeAction::pushLimitedEnemyAction(EnemyActionBase* action) { m_actions.emplace_back(action); }

void EnemyLimitedTimeAction::stopAllLimitedEnemyActions()
{
    // The list is emptied before anything is stopped, so an action added meanwhile waits for the
    // next call.
    for (const Weak<EnemyActionBase>& entry : std::exchange(m_actions, {})) {
        const Strong<EnemyActionBase> action = entry.get();
        if (!action || !action->getParent())
            continue;
        action->stopAction();
        action->removeSelf();
    }
}
