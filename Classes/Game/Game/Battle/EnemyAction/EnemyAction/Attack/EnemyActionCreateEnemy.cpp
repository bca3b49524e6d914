/*
 * Brings new enemies into the battle from one that is already there, either by a jump to free
 * cells or directly at a point beside it. Both ways pass on the current loop chapter.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyActionCreateEnemy.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyRunHorAndVer.h"
#include "Classes/Game/Game/Battle/Helper/CreateEnemyAction.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/MapPosFinder.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include <algorithm>

namespace {

int loopChapter() { return CommonData::getInstance()->getEnemyLoopChapter(); }

} // namespace

void EnemyActionCreateEnemy::show(BaseEnemy* maker, int enemyId, int count)
{
    if (count <= 0)
        return;
    // A single one lands 2 to 3 cells away, while several are spread over 3 to 5.
    const MinMaxInt cellsAway = count == 1 ? MinMaxInt{2, 3} : MinMaxInt{3, 5};
    for (const MapPos cell :
         MapPosFinder::createMultEmptyPos(maker->getMapPos(), count, cellsAway, {.byOccupancy = true}).cells)
        CreateEnemyActionJump::show(enemyId, maker->getCreateEnemyPoint(), cell, loopChapter());
}

void BreedEnemyWithPoint::show(BaseEnemy* maker, int enemyId, Vec2 offset)
{
    const bool mirrored = maker->isFlippedX();
    // With an offset of 50 to the right, a mirrored maker gets its young 50 to the left.
    const Vec2 point = maker->getPosition() + Vec2(mirrored ? -offset.x : offset.x, offset.y);
    BaseEnemy* young =
        current::battle()->createEnemyForBattle(enemyId, maker->getMapPos(), point, false, loopChapter());
    // There may be no new enemy, and then there is nothing to start.
    if (!young)
        return;
    // The direction is set before startLoop(), so that it is there from the loop's first step.
    if (young->getEnemyConfig()->traits.bornRunningAway)
        young->setRefValue(BaseEnemy::RefValueType::startDirection,
                           mirrored ? EnemyRunHorAndVer::right : EnemyRunHorAndVer::left);
    young->startLoop();
}
