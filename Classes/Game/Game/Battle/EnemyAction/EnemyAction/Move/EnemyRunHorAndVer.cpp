/*
 * Runs an enemy from cell centre to cell centre, choosing a new direction when a line is used up
 * or blocked. findAngleAndMove picks the direction, startLine draws the number of cells, and
 * moveWithCurrentAngle walks one cell and calls itself with one less. A pause drops the current
 * step, and its end starts again with a new choice of direction.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyRunHorAndVer.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>
#include <cmath>

namespace {

// Row and column steps, indexed by Direction, so both must keep the same order.
constexpr MapPos cellSteps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};
constexpr float leastSidestep = 5; // that makes it turn its face

// The mask wraps both ways: a turn of -1 from left, 0, gives 3, which is down.
EnemyRunHorAndVer::Direction wrapped(int direction) { return EnemyRunHorAndVer::Direction(direction & 3); }

} // namespace

EnemyRunHorAndVer::EnemyRunHorAndVer(BaseEnemy* enemy, float speed) : EnemyActionBase(enemy), m_speed(speed)
{
    // The given direction is not checked here. If its first cell is blocked, moveWithCurrentAngle
    // falls back to findAngleAndMove.
    if (const std::optional<int> start = enemy->getRefValue(BaseEnemy::RefValueType::startDirection))
        startLine(wrapped(*start));
    else
        findAngleAndMove();
}

MapPos EnemyRunHorAndVer::cellToward(Direction direction) const
{
    return GameHelper::getMapPosWithMapPoint(enemy()->getPosition()) + cellSteps[direction];
}

// A turn first, straight on next, back last. Boxed in, it stands until a pause ends.
void EnemyRunHorAndVer::findAngleAndMove()
{
    const int side = RandUtil::rand0_1() ? 1 : -1;
    for (const int turn : {side, -side, 0, 2})
        if (const Direction direction = wrapped(m_direction + turn);
            GameHelper::isNotBlockActivePos(cellToward(direction)))
            return startLine(direction);
}

void EnemyRunHorAndVer::startLine(Direction direction)
{
    m_direction = direction;
    moveWithCurrentAngle(RandUtil::randInt(2, 5));
}

void EnemyRunHorAndVer::moveWithCurrentAngle(int cellsLeft)
{
    const MapPos next = cellToward(m_direction);
    // Asked again before each cell, so something that gets in the way later also ends the line.
    // findAngleAndMove passes on only a direction whose next cell it has just found free, so the
    // two do not call each other endlessly.
    if (cellsLeft == 0 || !GameHelper::isNotBlockActivePos(next))
        return findAngleAndMove();

    const Vec2 target = current::map()->getBrickPosition(next);
    const Vec2 way = target - enemy()->getPosition();
    // Going up or down, a small correction toward the middle of the column does not turn the face.
    if (std::abs(way.x) > leastSidestep)
        enemy()->setFlippedXWithAngle(way.heading());
    m_step = enemy()->runActionWithPauseTag({
        // A way shorter than a cell still takes the time of a whole one.
        moveTo(std::max(MapPos::cellSize, way.length()) / m_speed, target),
        call({this, [=, this] { moveWithCurrentAngle(cellsLeft - 1); }}),
    });
}
