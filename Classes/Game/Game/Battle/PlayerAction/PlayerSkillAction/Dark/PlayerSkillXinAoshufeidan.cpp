/*
 * Launches homing bolts one at a time and ends one interval after the last launch, whether or not
 * the bolts have hit. The bolts share m_target, which is looked up at the first shot and kept from
 * shot to shot. Each starts off at the aim plus a bend, and its follow data then steers it back.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Dark/PlayerSkillXinAoshufeidan.h"
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BarrageShootData.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/Types/BulletId.h"

namespace {

constexpr float speed = 1500;
constexpr float interval = 0.1f;
constexpr float followSeconds = 100;
constexpr float turnRate = 5;
constexpr float bends[] = {0, 0.2f * pi, -0.2f * pi};

} // namespace

void PlayerSkillXinAoshufeidan::play()
{
    PlayerSkillEffectBase::play();
    // A new cast looks for its enemy afresh, even if the last one still lives.
    m_target = {};
    shakeShort();
    shoot();
}

void PlayerSkillXinAoshufeidan::shoot()
{
    Action volley;
    for (int i = 0; i < m_bolts; ++i)
        volley += {call([=, this] { createBulletAndShoot(i); }), wait(interval)};
    run({volley, call([this] { onActionFinished(); })});
}

void PlayerSkillXinAoshufeidan::createBulletAndShoot(int index)
{
    BaseEnemy* target = m_target;
    // Checked at every shot, so when the enemy dies in the middle of a volley the remaining bolts
    // go for another.
    if (!target || !target->isEnableHurt())
        m_target = target = current::battle()->getEnemyTargetFinder()->getSkillDefaultAttackEnemy(true);
    const float aim =
        target ? GameHelper::getPlayerToEnemyAngle(target, false) : GameHelper::getWidePlayerAttackAngle();

    const Vec2 from = current::mage()->getSkillEnergyPoint();
    const BarrageFollowData homing(target, followSeconds, turnRate);
    BaseBullet* bolt = BarrageManager::createBaseBullet(from, BulletType::player, BulletId::arcaneBolt, true, m_hurt);
    // Bolts 0 to 5 leave at 0, 36, -36, 0, 36 and -36 degrees from the aim.
    BarrageManager::shootBullet(bolt, aim + bends[index % std::size(bends)], speed, &homing, 0);
    AudioSer::getInstance()->playEffect(EffectType::arcaneMissile);
}
