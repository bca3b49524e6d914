/*
 * Brings a newborn enemy into the battle, either by a jump from a given point or by growing on its
 * cell. Both create it through the battle room and hand startLoop to the end of the entrance, so
 * it does not act while still arriving.
 */
#include "Classes/Game/Game/Battle/Helper/CreateEnemyAction.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyJumpAction.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"

namespace {

constexpr float jumpSeconds = 0.4f;
constexpr float newbornScale = 0.3f;

} // namespace

void CreateEnemyActionJump::show(int enemyId, Vec2 from, const MapPos& cell, int chapter)
{
    BaseEnemy* enemy = current::battle()->createEnemyForBattle(enemyId, cell, from, false, chapter);
    if (!enemy)
        return;
    // Read before shrinking, so that the enemy grows from 0.3 of its own scale back to exactly
    // that scale, in the same 0.4 seconds as the jump.
    const float scale = enemy->getScale();
    enemy->setScale(newbornScale * scale);
    enemy->run(scaleTo(jumpSeconds, scale));
    if (enemy->getEnemyConfig()->traits.bornFacingItsJump)
        enemy->setTowardAngle((current::map()->getBrickPosition(cell) - from).heading());
    EnemyJumpAction::show(enemy, 0, jumpSeconds, cell, EnemyJumpAction::JumpHeightType::low, false,
                          {enemy, &BaseEnemy::startLoop});
}

void CreateEnemyActionScale::show(int enemyId, const MapPos& cell, int chapter)
{
    const Vec2 point = current::map()->getBrickPosition(cell);
    if (BaseEnemy* enemy = current::battle()->createEnemyForBattle(enemyId, cell, point, false, chapter)) {
        enemy->setScale(0.1f);
        // Overshoots to 1.2 and settles at 1, 0.3 seconds in all, before the loop starts.
        enemy->run({scaleTo(0.25f, 1.2f), scaleTo(0.05f, 1), call([enemy] { enemy->startLoop(); })});
    }
}
