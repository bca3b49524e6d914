/*
 * Switches an enemy between two motions: an endless patrol along its column and a single crossing
 * to the far side. postWallMove starts the patrol, update watches the mage's height and calls
 * attackMove, and the crossing ends by calling postWallMove again. `m_patrol` tells the two apart,
 * since it runs only between crossings.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyPostWallAction.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/RandUtil.h"
#include <cmath>

namespace {

constexpr float crossSpeedRatio = 1.5f;
constexpr float levelWithin = 50;

// The cell that the room notes for an enemy lags behind while it flies over obstacles.
MapPos cellUnder(const BaseEnemy* enemy) { return GameHelper::getMapPosWithMapPoint(enemy->getPosition()); }

} // namespace

EnemyPostWallAction::EnemyPostWallAction(BaseEnemy* enemy, float speed) : EnemyActionBase(enemy), m_speed(speed)
{
    // An enemy that starts away from both side columns crosses first, which brings it to a wall.
    const int column = cellUnder(enemy).column;
    if (column == 0 || column == current::map()->getColumnCount() - 1)
        postWallMove();
    else
        attackMove();
    startUpdates();
}

void EnemyPostWallAction::update(float)
{
    // While the enemy crosses, `m_patrol` is stopped, so a mage who stays level cannot set off a
    // second crossing on top of the first.
    if (m_patrol && !isActionPaused() && std::abs(current::mage()->getY() - enemy()->getY()) <= levelWithin)
        attackMove();
}

void EnemyPostWallAction::onLeaving()
{
    // The patrol repeats forever and runs on the enemy, not on this node, so it would go on after
    // the node has left.
    m_patrol.stop();
    EnemyActionBase::onLeaving();
}

void EnemyPostWallAction::postWallMove()
{
    enemy()->getAnimController()->setCharacterState(CharacterState::stay);
    const GameMap* map = current::map();
    const Vec2 start = enemy()->getPosition();
    // Each trip ends where it began, so the two can follow in either order and repeat without a
    // jump.
    const auto thereAndBack = [&](int row) -> Action {
        const Vec2 end = map->getBrickPosition(row, cellUnder(enemy()).column);
        const float seconds = start.distance(end) / m_speed;
        return {moveTo(seconds, end), moveTo(seconds, start)};
    };
    const Action up = thereAndBack(map->getRowCount() - 1);
    const Action down = thereAndBack(0);
    m_patrol = enemy()->runActionWithPauseTag(forever(RandUtil::rand0_1() ? Action{up, down} : Action{down, up}));
}

void EnemyPostWallAction::attackMove()
{
    // Without this the patrol and the crossing would both move the enemy at once.
    m_patrol.stop();
    enemy()->getAnimController()->setCharacterState(CharacterState::spin);
    const int columns = current::map()->getColumnCount();
    const MapPos cell = cellUnder(enemy());
    // The row stays the same, so the way is level. With 11 columns the half is 5: columns 0 to 4
    // go to column 10, the others to column 0.
    const Vec2 target = current::map()->getBrickPosition(cell.row, cell.column < columns / 2 ? columns - 1 : 0);
    enemy()->runActionWithPauseTag({
        moveTo(enemy()->getPosition().distance(target) / (m_speed * crossSpeedRatio), target),
        call({this, &EnemyPostWallAction::postWallMove}),
    });
}
