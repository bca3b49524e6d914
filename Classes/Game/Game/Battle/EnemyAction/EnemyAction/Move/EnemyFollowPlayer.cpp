/*
 * Walks an enemy by a chain of one-cell steps: gotoNextBrick plans a path to the mage, marks the
 * next cell, moves there and then calls itself again. The mark lives in a helper that the battle's
 * followers share, and arrival, a stop or the enemy's death clears it. startFollow takes over the
 * enemy's position updates and foot physics and stopFollow gives them back, so a pause and its end
 * run through the same pair and the walk resumes with a fresh plan.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyFollowPlayer.h"
#include "Classes/Game/Game/Common/Battle/AStarSearch.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/Helper/Cells/EnemyFollowPosHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include <algorithm>

namespace {

// Through the marks of other followers only where there is no way round them.
MapPos findNextCell(MapPos from)
{
    const GameLayerBattle* battle = current::battle();
    const MapPos to = current::mage()->getMapPos();
    std::vector<MapPos> path =
        AStarSearch::startSearch(battle->getEnemyFollowPosHelper()->getMapBlockEnemyFollowPos(), from, to);
    if (path.empty())
        path = AStarSearch::startSearch(battle->getMapBlockObstaclePos(), from, to);
    // An empty path, or one of a single cell, gives the enemy's own cell, so it steps on the spot
    // and plans again afterwards.
    return path.size() > 1 ? path[1] : from;
}

} // namespace

EnemyFollowPlayer::EnemyFollowPlayer(BaseEnemy* enemy, float speed)
    : EnemyActionBase(enemy), m_speed(speed), m_lastCell(enemy->getMapPos())
{
}

EnemyFollowPlayer::EnemyFollowPlayer(BaseEnemy* enemy, Rhythm rhythm)
    : EnemyActionBase(enemy), m_rhythm(rhythm), m_lastCell(enemy->getMapPos())
{
}

void EnemyFollowPlayer::startFollow()
{
    enemy()->setManualUpdatePos(true);
    enemy()->disableFootPhysics();
    GameLayerBattle::updateEntityPos(enemy(), enemy()->isGroundEntity());
    startUpdates();
    gotoNextBrick();
}

void EnemyFollowPlayer::stopFollow()
{
    enemy()->setManualUpdatePos(false);
    enemy()->recoverFootPhysics();
    stopUpdates();
    // Cutting the chain here means that `arrive` will not run, so the mark has to be cleared by
    // hand.
    m_step.stop();
    checkUnmarkPos();
}

// On its way up or down it looks at the mage, else where it goes.
void EnemyFollowPlayer::gotoNextBrick()
{
    const MapPos next = findNextCell(enemy()->getMapPos());
    const Vec2 target = current::map()->getBrickPosition(next);
    const Vec2 way = target - enemy()->getPosition();
    // The exchange stores the new cell and hands back the one before. The same column means a step
    // up, down or on the spot.
    m_facePlayer = next.column == std::exchange(m_lastCell, next).column;
    if (!m_facePlayer)
        enemy()->setFlippedXWithAngle(way.heading());
    markPos(next);

    const auto arrive = [this, next] {
        checkUnmarkPos();
        GameLayerBattle::resetEntityPosAndZorder(enemy(), next, enemy()->isGroundEntity());
    };
    // The way counts as at least one cell, so a step on the spot still takes time and the chain
    // does not replan without a break. In this walking case `step` is 0, so the rest comes out
    // below zero and is clamped to none.
    const Rhythm rhythm = m_rhythm ? *m_rhythm : Rhythm{0, 0, std::max(MapPos::cellSize, way.length()) / m_speed};
    m_step = enemy()->runActionWithPauseTag({
        wait(rhythm.wait),
        moveTo(rhythm.move, target),
        call({this, arrive}),
        wait(std::max(rhythm.step - rhythm.wait - rhythm.move, 0.f)),
        call({this, &EnemyFollowPlayer::gotoNextBrick}),
    });
}

void EnemyFollowPlayer::update(float)
{
    if (m_facePlayer)
        enemy()->setFlippedXWithAngle((current::mage()->getPosition() - enemy()->getPosition()).heading());
}

// The mage's own cell stays open to all.
void EnemyFollowPlayer::markPos(MapPos cell)
{
    if (cell == current::mage()->getMapPos())
        return;
    // There is room for one mark only, so the old one must be cleared before this, or it would
    // stay in the helper.
    m_markedCell = cell;
    current::battle()->getEnemyFollowPosHelper()->markPos(cell);
}

void EnemyFollowPlayer::checkUnmarkPos()
{
    // The exchange empties the member, so a second call, such as a death after a stop, does
    // nothing.
    if (const std::optional<MapPos> cell = std::exchange(m_markedCell, std::nullopt))
        current::battle()->getEnemyFollowPosHelper()->unmarkPos(*cell);
}
