/*
 * Switches an enemy between walking and jumping, and shows the marks and the thud that go with
 * things coming down. Whoever lifts an enemy must also land it, since the landing undoes the
 * manual position and the jumping state. In between, the caller moves the enemy itself.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyHelper.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/BattleWatchdogs.h"
#include "Classes/Game/Game/Helper/ShakeScreen.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Util/RandUtil.h"

namespace {

constexpr int finishingHurt = 10; // an enemy beaten in the air has 1 HP left

} // namespace

void EnemyHelper::enemyFromGroundToAir(BaseEnemy* enemy, bool disablePhysics)
{
    if (disablePhysics)
        enemy->disableBodyAndFootPhysics();
    enemy->setManualUpdatePos(true);
    enemy->setZ(mapZ::flying);
    enemy->setJumping(true);
}

void EnemyHelper::enemyFromAirToGround(BaseEnemy* enemy, MapPos cell, bool recoverPhysics)
{
    // The foot physics come back only here, so this flag must match the disablePhysics of the
    // lift.
    if (recoverPhysics)
        enemy->recoverBodyAndFootPhysics();
    GameLayerBattleBase::resetEntityPosAndZorder(enemy, cell, enemy->isGroundEntity());
    enemy->setManualUpdatePos(false);
    enemy->setJumping(false);

    // What touches it at its new place touches it anew.
    enemy->disableBodyPhysics();
    enemy->recoverBodyPhysics();

    // This comes last, when the enemy no longer counts as jumping, and ten hurt is more than the
    // HP it has left.
    if (enemy->getWillDieAfterJumping())
        HurtEnemy::hurtEnemyWithAngle(enemy, {.hurt = finishingHurt, .repelType = RepelType::normal},
                                      RandUtil::randFloat(0, 2 * pi));
}

// A boss's is as wide as its touch: beside the mark the mage must be safe.
void EnemyHelper::showLandingMark(const BaseEnemy* enemy, Vec2 point, float seconds)
{
    const bool wide = enemy->getEnemyConfig()->isBoss();
    auto* mark =
        current::mapParent()->add(make<BaseSprite>(wide ? "enemy_jump_target_wide.png" : "enemy_jump_target.png"),
                                  {.at = point, .z = mapZ::floorMarks});
    // Only the width is stretched to the touch box; the height of the picture stays.
    if (wide)
        mark->setScale(scaleForWidth(mark, getCharacterBoundBox(enemy).size.width), 1);
    mark->removeSelfDelay(seconds);
}

Sprite* EnemyHelper::showBlastMark(Vec2 point, float radius)
{
    auto* ring = current::mapParent()->add(make<Sprite>("biggun_target.png"), {.at = point, .z = mapZ::floorMarks});
    // The picture is fitted to the diameter, so a radius of 80 gives a ring 160 wide.
    ring->setScale(scaleForWidth(ring, 2 * radius));
    return ring;
}

void EnemyHelper::thud(float shakeAngle)
{
    AudioSer::getInstance()->playEffect(EffectType::enemyLands, false, 1);
    ShakeScreen::shakeWeak(shakeAngle);
}
