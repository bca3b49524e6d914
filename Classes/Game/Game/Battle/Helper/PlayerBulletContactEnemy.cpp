/*
 * Settles one touch between a bullet and an enemy. The touch is filtered first, then rolled into a
 * HurtEnemyInfo, dealt, and last of all the bullet is sent on or ended. The order counts, since a
 * jump changes what the bullet says about itself. The chances are read from the run, the room and
 * the mage's barrage at the moment of the hit.
 */
#include "Classes/Game/Game/Battle/Helper/PlayerBulletContactEnemy.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerBarrageManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/PlayerAimSign.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/Types/EnemyType.h"
#include "Classes/Util/RandUtil.h"
#include <cmath>

namespace {

constexpr float rangeSlack = 100; // an enemy stands about so far from where its body is touched

// A fast bullet's head may reach through the wall that ends its way.
bool isBeyondRange(const PlayerBullet* bullet, const BaseEnemy* enemy)
{
    // A shootLength of 0 sets no limit. With 500, touches count up to 600 from the point where
    // this leg began.
    const BulletShootInfo& leg = bullet->getShootInfo();
    return leg.shootLength > 0 && leg.shootPoint.distance(enemy->getPosition()) > leg.shootLength + rangeSlack;
}

bool isOneKill(const BaseEnemy* enemy)
{
    // The roll comes last, so it is drawn only for an enemy that can be killed this way. With a
    // chance of 0 it cannot succeed, as no roll lies below 0.
    return enemy->getEnemyType() == EnemyType::normal && !enemy->getEnemyConfig()->traits.partOfBoss &&
           RandUtil::randFloat(0, 1) < runValue(PDTypeOneKillChance);
}

bool isCirtHurt(const PlayerBullet* bullet, const BaseEnemy* enemy)
{
    // The chances add up: an enemy that burns and is frozen brings both bonuses on top of that of
    // the barrage.
    float chance = current::player()->getPlayerBarrageConfig()->getCritChance();
    if (enemy->isFired())
        chance += roomValue(PDTypeBurningCritChance);
    if (enemy->isFrozen())
        chance += roomValue(PDTypeFrozenCritChance);
    if (enemy->isPoisoned())
        chance += roomValue(PDTypePoisonedCritChance);
    return RandUtil::randFloat(0, 1) <= chance || bullet->get100PCrit();
}

HurtEnemyInfo rollHit(const PlayerBullet* bullet, const BaseEnemy* enemy)
{
    HurtEnemyInfo hit = {
        .hurt = bullet->getHurtHp(),
        .repelType = bullet->getRepelType(),
        .onHitEnemy = bullet->getOnHitEnemyFunc(),
        .showLight = bullet->getMainBullet(),
    };
    // Other bullets keep the plain hit; they neither kill outright nor turn critical.
    if (!bullet->isNormalAndMainBullet())
        return hit;
    // Tested before the critical roll, so a killing hit is not critical too and does not heal.
    if (isOneKill(enemy)) {
        hit.hurtType = HurtEnemyType::oneKill;
        hit.hurt = enemy->getCurrentHP();
    } else if (isCirtHurt(bullet, enemy)) {
        hit.hurtType = HurtEnemyType::critical;
        // Rounded to the nearest whole number: a hurt of 15 with a factor of 1.5 gives 22.5 and so
        // 23.
        hit.hurt = int(std::lround(float(hit.hurt) * current::player()->getPlayerBarrageConfig()->getCritTime()));
    }
    return hit;
}

void healOnCrit()
{
    // A share of the base HP, not of what the mage has now: 2 percent of 600 gives 12.
    if (const int percent = int(roomValue(PDTypeCritRecoverHP)); percent > 0)
        current::player()->addCurrentHP(int(std::lround(PlayerBaseData::getBaseHPCount() * (percent * 0.01))), true);
}

bool jumpsOn(PlayerBullet* bullet, const BaseEnemy* from)
{
    // This hit is counted before the comparison. With a total of 3, the first two hits may jump on
    // and the third ends the bullet.
    bullet->addHitEnemyTimes();
    if (bullet->getCurrentHitEnemyTimes() >= bullet->getTotalHitEnemyTimes())
        return false;
    bullet->getEjectionInfo().pushHitEnemy(from);
    return current::battle()->getPlayerBarrageManager()->findNextTargetAndShootBullet(bullet);
}

} // namespace

void PlayerBulletContactEnemy::deal(PlayerBullet* bullet, BaseEnemy* enemy)
{
    // One bullet can touch several enemies in a step, so once it is dead its other touches are
    // dropped. The enemy it jumped from is skipped too, or it would be hit again on the way out.
    if (bullet->isDead() || bullet->getEjectionInfo().isLastHitEnemy(enemy) || isBeyondRange(bullet, enemy))
        return;

    const bool mainArrow = bullet->isNormalAndMainBullet(); // it is none once it has jumped on
    const HurtEnemyInfo hit = rollHit(bullet, enemy);
    const bool taken = HurtEnemy::hurtEnemyWithAngle(enemy, hit, bullet->getAngle());
    if (PlayerAimSign* sign = current::battle()->getPlayerAimSign(); sign && mainArrow && !enemy->isDead())
        sign->onCurrentEnemyHurt(enemy);
    if (hit.hurtType == HurtEnemyType::critical)
        healOnCrit();
    // A hit that was not taken uses up nothing: the bullet flies on and its count stays.
    if (!taken)
        return;

    if (!jumpsOn(bullet, enemy))
        bullet->bulletDead(bullet->getBulletConfig()->blastOnContactCharacter);
    if (const int layers = int(runValue(PDTypeBulletPoison)); mainArrow && layers > 0)
        GameSkillPoisonInfo{.additionHurt = layers}.applyTo(enemy);
}
