/*
 * Moves an enemy to a cell in one jump, and chooses that cell for three kinds of jump: to a free
 * cell nearby, toward the mage, or in a zigzag toward him. The choosers work out a cell and pass
 * it to EnemyJumpAction::show, which runs the motion as one sequence on the enemy. Jumps toward
 * the mage also cover their landing cell in the battle's overlap guard, which later choices
 * consult. The zigzag keeps its side in a shared service instead of in the enemy.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyJumpAction.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/AntiEnemyOverlap.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyHelper.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/CharacterShadowMgr.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/Cells/MapPosFinder.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>
#include <numeric>

namespace {

using Height = EnemyJumpAction::JumpHeightType;

// Indexed by JumpHeightType, so the entries must keep the order of the enum, from slide at 0 to
// highest at 700.
constexpr float apexHeights[] = {0, 200, 270, 330, 500, 700};
constexpr float hopLength = 282; // two cells on the slant

// All enemies share it, so that two which hop together part ways.
struct HopSide : Object {
    bool left = false;
};

// Tries an eighth of a turn to one side of the mage, then straight at him, then the other side,
// and takes the first active cell. The side flips on each call, even when the slant turns out to
// be blocked. If all three fail, the enemy hops on its own cell.
MapPos findHopCell(const BaseEnemy* enemy)
{
    bool& left = service<HopSide>()->left;
    left = !left;
    const float slant = left ? pi / 4 : -pi / 4;
    const float toMage = (current::mage()->getPosition() - enemy->getPosition()).heading();
    for (const float angle : {toMage + slant, toMage, toMage - slant}) {
        const MapPos cell = GameHelper::getMapPosWithMapPoint(enemy->getPosition() + Vec2::polar(angle, hopLength));
        if (GameHelper::isActivePos(cell))
            return cell;
    }
    return enemy->getMapPos();
}

} // namespace

float EnemyJumpAction::getJumpHeight(JumpHeightType height) { return apexHeights[int(height)]; }

void EnemyJumpAction::show(BaseEnemy* enemy, float delay, float duration, MapPos cell, JumpHeightType height,
                           bool switchPhysics, Function<void()> onLanded)
{
    const Vec2 target = current::map()->getBrickPosition(cell);
    enemy->setFlippedXWithAngle((target - enemy->getPosition()).heading());
    // A slide stays on the ground: it skips the change to the air and back, the shadow and the
    // thud, and so `switchPhysics` plays no part in it.
    if (height == Height::slide) {
        enemy->runActionWithPauseTag({wait(delay), moveTo(duration, target), call(onLanded)});
        return;
    }

    // This happens at once, before the delay has passed. Landing undoes it with the same
    // `switchPhysics`, so the two calls must stay a pair.
    EnemyHelper::enemyFromGroundToAir(enemy, switchPhysics);
    enemy->runActionWithPauseTag({
        wait(delay),
        call([=] { enemy->getCharacterShadowMgr()->moveShadow(duration, target); }),
        jumpTo(duration, target, getJumpHeight(height)),
        call([=] {
            // The landing comes before `onLanded` in the sequence, so the callback finds the enemy
            // back on the ground.
            EnemyHelper::enemyFromAirToGround(enemy, cell, switchPhysics);
            // The comparison relies on the enum running from the lowest jump to the highest.
            if (height >= Height::high)
                EnemyHelper::thud(0);
        }),
        call(onLanded),
    });
}

Height getJumpHeightTypeWithBrickCount(const BaseEnemy* enemy, int cells)
{
    using enum EnemyJumpAction::JumpHeightType;
    // The index is the number of cells: 1 slides, 4 is middle, 5 is high, 8 is highest, and 0 is a
    // low jump on the spot. The clamp below lets 12 cells count as 8 and a negative number as 0.
    static constexpr Height byCells[] = {low, slide, low, low, middle, high, higher, higher, highest};
    if (enemy->getEnemyConfig()->traits.alwaysHopsHigh)
        return high;
    return byCells[std::clamp(cells, 0, int(std::size(byCells)) - 1)];
}

void EnemyJumpToNearBrick::show(BaseEnemy* enemy, float delay, float duration, int cells, Height height)
{
    const MapPos cell = MapPosFinder::createEmptyPos(enemy->getMapPos(), cells, {.byOccupancy = true}).cell;
    EnemyJumpAction::show(enemy, delay, duration, cell, height);
}

void EnemyJumpToPlayer::show(BaseEnemy* enemy, float delay, float duration, int cells, bool showTarget, Height height)
{
    const MapPos cell = computeTargetMapPos(enemy, cells);
    // Covered before the jump starts, so that another enemy choosing in the meantime passes over
    // this cell.
    current::battle()->getAntiEnemyOverlap()->coverPos(cell);
    EnemyJumpAction::show(enemy, delay, duration, cell, height);
    if (showTarget)
        EnemyHelper::showLandingMark(enemy, current::map()->getBrickPosition(cell), delay + duration);
}

// The cells are shared out at random between rows and columns. Where no such jump is free, it jumps shorter.
MapPos EnemyJumpToPlayer::computeTargetMapPos(const BaseEnemy* enemy, int cells)
{
    const MapPos own = enemy->getMapPos();
    const MapPos mage = current::mage()->getMapPos();
    const int rows = std::abs(mage.row - own.row);
    const int columns = std::abs(mage.column - own.column);
    // With the mage 1 row and 2 columns away, 3 cells are enough and the jump lands right on him.
    // This case does not ask whether his cell is covered.
    if (cells > 0 && cells >= rows + columns)
        return mage;

    // In a shared row or column the sign comes out as -1, which does no harm: the limits below
    // then allow only a share of 0 on that axis.
    const MapPos toward = {mage.row > own.row ? 1 : -1, mage.column > own.column ? 1 : -1};
    for (; cells > 0; --cells) {
        // Each entry is a number of rows, and the rest of the cells go to columns. With 3 cells
        // the entries run from 0 to 3, and a share of 1 means 1 row and 2 columns.
        std::vector<int> rowShares(cells + 1);
        std::iota(rowShares.begin(), rowShares.end(), 0);
        RandUtil::shuffle(rowShares);
        rowShares.pop_back();
        for (const int share : rowShares) {
            const MapPos cell = own + MapPos{share * toward.row, (cells - share) * toward.column};
            // The first two limits keep the jump from overshooting the mage's row or column.
            if (share <= rows && cells - share <= columns && GameHelper::isActivePos(cell) &&
                !current::battle()->getAntiEnemyOverlap()->isPosCovered(cell))
                return cell;
        }
    }
    return own;
}

void EnemyJumpLRCloseToPlayer::show(BaseEnemy* enemy, float delay, float duration)
{
    EnemyJumpAction::show(enemy, delay, duration, findHopCell(enemy), Height::low);
    enemy->runFuncActionWithDeadTag(delay + duration,
                                    [] { AudioSer::getInstance()->playEffect(EffectType::teapotSlam); });
}
