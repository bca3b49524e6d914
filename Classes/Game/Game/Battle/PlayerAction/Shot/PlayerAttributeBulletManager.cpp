/*
 * Fires homing missiles from the mage, as a steady stream through the room's kinds or as a single
 * volley on request. A volley picks its targets, fixes a launch angle for each, and queues the
 * shots as an action on the mage. Each shot then makes its bullet, hooks up the callbacks of its
 * kind, and sends it off with a tail. Stream and single volleys share the same path from
 * shootWithPlayerAttributeInfo onwards.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerAttributeBulletManager.h"
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BarrageShootData.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerAttributeInfo.h"
#include "Classes/Game/Game/Common/AttributeConfig.h"
#include "Classes/Game/Game/Effect/ParTailEffect.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"

namespace {

// Seconds for one round through all kinds at a rate of 1.
constexpr float volleyPeriod = 3;
constexpr float missileGap = 0.07f;
constexpr float turnRate = 2; // at the usual speed

std::vector<BaseEnemy*> createTargetEnemys(int count)
{
    const GameLayerBattle* battle = current::battle();
    if (!battle || count < 1)
        return {};
    if (runValue(PDTypeMissileLowHPFirst) == 0)
        return battle->getEnemyTargetFinder()->getRandEnemys(count, true, true);
    BaseEnemy* weakest = battle->getEnemyTargetFinder()->getMinHPEnemy(true);
    // The whole volley goes for one enemy: a count of 3 gives the same pointer three times, and no
    // enemy gives an empty list.
    return std::vector<BaseEnemy*>(weakest ? count : 0, weakest);
}

// Of each three the first flies straight, and the others curve in from the left and the right.
float launchAngleOf(int index, float toTarget)
{
    constexpr float sides[] = {0, 1, -1};
    // The side shots leave 54 to 81 degrees off the line to the target. Index 4, for example,
    // gives 4 % 3 = 1 and so the same side as index 1.
    return toTarget + sides[index % 3] * RandUtil::randFloat(0.3f, 0.45f) * pi;
}

void createTailForBullet(PlayerBullet* bullet, SkillAttribute element)
{
    const auto makePuff = [element] { return CacheFactory::getInstance()->createMist(element); };
    auto* tail = make<ParTailEffect>(bullet, makePuff, 0.05f, 0.3f, Vec2(0.5f, 0.5f));
    tail->look.offset = {10, 10};
    tail->show();
}

void createBulletAndShoot(const PlayerAttributeInfo& info, BaseEnemy* target, float angle)
{
    // The cast relies on the player type yielding a PlayerBullet.
    auto* bullet = static_cast<PlayerBullet*>(BarrageManager::createBaseBullet(
        current::mage()->getBodyCenterPoint(), BulletType::player, info.bulletId, true, info.hurt));
    bullet->setRepelType(RepelType::none);
    // Called before the shot, so the kind can still change the bullet.
    info.onBulletCreated(bullet);
    // The callback is copied out of the info, which need not live as long as the bullet.
    bullet->setOnHitEnemyFunc([bullet, onHit = info.onBulletHitEnemy](BaseEnemy* enemy) { onHit(bullet, enemy); });

    // A faster one flies the same curve: a wider one would pass by whoever is near.
    const PlayerData* player = current::player();
    // A speed value of 1.5 turns at 2 * 1.5 = 3.
    const BarrageFollowData homing(target, player->getAttBulletFollowTime(), turnRate * roomValue(PDTypeMissileSpeed));
    BarrageManager::shootBullet(bullet, angle, player->getAttBulletMoveVelocity(), &homing);
    createTailForBullet(bullet, info.attribute);
}

} // namespace

void PlayerAttributeBulletManager::startShoot()
{
    // Comes before the checks, so a restart never doubles the stream, and one without kinds ends
    // the old one.
    stopShoot();
    const std::vector<PlayerAttributeInfo>& kinds = current::roomData()->getPlayerAttributeInfos();
    const float rate = roomValue(PDTypeMissileFrequency);
    if (kinds.empty())
        return;
    // The rate divides the waits below, so it has to be above 0.
    if (rate <= 0)
        return LogUtil::logError("Missiles at a rate of %.2f are not fired", rate);

    Action round;
    // The waits share the period: three kinds at rate 1 fire one second apart, at rate 2 half a
    // second. Either way a single kind returns every 3 / rate seconds.
    for (const PlayerAttributeInfo& kind : kinds)
        round += {call({this, [this, kind] { shootWithPlayerAttributeInfo(kind); }}),
                  wait(volleyPeriod / float(kinds.size()) / rate)};
    // Runs on the mage; the handle is kept so that the stream can be stopped.
    m_stream = current::mage()->run(forever(round));
}

void PlayerAttributeBulletManager::shootWithPlayerAttributeInfo(const PlayerAttributeInfo& info)
{
    // The bonus applies to every kind: 3 missiles and a value of 1 make 4.
    const std::vector<BaseEnemy*> targets =
        createTargetEnemys(int(float(info.count) + runValue(PDTypeMissileAddCount)));
    if (targets.empty())
        return;
    PlayerEntity* mage = current::mage();
    Action volley;
    for (int index = 0; BaseEnemy * target : targets) {
        // Angles are fixed now, for the whole volley, while each bullet starts from where the mage
        // stands when it is launched.
        const float angle = launchAngleOf(index++, (target->getShadowPoint() - mage->getBodyCenterPoint()).heading());
        // Four missiles leave at 0, 0.07, 0.14 and 0.21 seconds. An enemy may be gone by its turn,
        // so it is held weakly and the angle is passed along ready-made.
        volley += {call([info, target = Weak<BaseEnemy>(target), angle] { createBulletAndShoot(info, target, angle); }),
                   wait(missileGap)};
    }
    mage->run(volley);
    // One sound for the volley, not one for each missile.
    if (const AttributeConfig* element = ResConfigSer::getInstance()->getAttributeConfig(info.attribute))
        AudioSer::getInstance()->playEffect(element->soundTypes.triggerSound);
}
