/*
 * Fires `count` shells one after another, each at a cell drawn near the mage when it is fired, not
 * when it lands. A shell takes three legs of half a second, up, unseen and down, and the marked
 * circle runs on the same times beside it. The firing sequence runs on the enemy, while shells and
 * circles run on their own nodes with a copied target, so a shell in the air lands whatever
 * becomes of the teapot.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BossTeapotBarrageMortar.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyHelper.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyAnimController.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Stage.h"

namespace {

constexpr int scatterCells = 2; // around the mage
constexpr int targetDraws = 50;
constexpr float blastRadius = 200;
constexpr int blastHurt = 200;
constexpr float legSeconds = 0.5f; // of a shell: up, out of sight, down
constexpr float afterLastShell = 1;

// Draws cells from the 5 by 5 block around the mage until one is active. After 50 misses it gives
// the mage's own cell, so the search ends and there is always a target.
MapPos chooseTarget()
{
    const MapPos mage = current::mage()->getMapPos();
    for (int draw = 0; draw < targetDraws; ++draw) {
        const MapPos cell = mage + MapPos{RandUtil::randInt(-scatterCells, scatterCells),
                                          RandUtil::randInt(-scatterCells, scatterCells)};
        if (GameHelper::isActivePos(cell))
            return cell;
    }
    return mage;
}

// It has grown to the size of the blast when the shell comes into sight again, and stays until that lands.
void createTargetCircle(Vec2 point)
{
    Sprite* circle = EnemyHelper::showBlastMark(point, blastRadius);
    const float scale = circle->getScale();
    circle->setScale(0.2f * scale);
    circle->run({scaleTo(2 * legSeconds, scale), wait(legSeconds), leave()});
}

void blast(Vec2 point)
{
    GameEffectHelper::showSuperFireBallBlast(point, 1);
    AudioSer::getInstance()->playEffect(EffectType::teapotMortarLands);
    current::battle()->checkHurtPlayer(point, blastRadius, blastHurt, false);
}

void createMortarBullet(BaseEnemy* enemy)
{
    enemy->getAnimController()->setCharacterState(CharacterState::attack);
    enemy->getEnemyAnimController()->attackWithAngle(pi / 2);
    AudioSer::getInstance()->playEffect(EffectType::teapotMortarFired);

    const Vec2 target = current::map()->getBrickPosition(chooseTarget());
    createTargetCircle(target);

    // A full screen height takes the shell out of sight from wherever it starts. It jumps above
    // the target while unseen, so it falls straight down.
    const Vec2 up = {0, stage::size().height};
    auto* shell = current::mapParent()->add(make<BaseSprite>("enemy_mortar.png"), {.z = mapZ::enemyBeams, .scale = 2});
    shell->setPosition(enemy->getGunMuzzleShootPoint() + Vec2(0, shell->getCurrentSize().height / 2));
    shell->run({
        moveBy(legSeconds, up),
        callAfter(legSeconds, [shell] { shell->setFlipped(false, true); }),
        moveTo(0, target + up),
        moveTo(legSeconds, target),
        call([target] { blast(target); }),
        leave(),
    });
}

} // namespace

void BossTeapotBarrageMortar::show(BaseEnemy* enemy, int count, float interval, Function<void()> onComplete)
{
    auto* mortar = make<BossTeapotBarrageMortar>(enemy, onComplete);
    mortar->attachToEnemy();
    // With `count` 3 and `interval` 0.5, shells leave at 0, 0.5 and 1 s, and `finish` comes at 3 *
    // 0.5 + 1 = 2.5 s, just as the last one lands.
    enemy->runActionWithPauseTag({
        repeat(count, {call([enemy] { createMortarBullet(enemy); }), wait(interval)}),
        callAfter(afterLastShell, {mortar, [mortar] { mortar->finish(); }}),
    });
}
