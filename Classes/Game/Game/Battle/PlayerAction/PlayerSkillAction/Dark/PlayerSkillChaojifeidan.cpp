/*
 * Fires a spread of bolts in a single call and hands them to BarrageManager, which flies them from
 * then on, so the skill ends by a timer and not by what the bolts hit.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Dark/PlayerSkillChaojifeidan.h"
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/Types/BulletId.h"

namespace {

constexpr float speed = 1500;
constexpr int bounces = 1;

} // namespace

PlayerSkillChaojifeidan::PlayerSkillChaojifeidan(int bolts, int hurt) : m_bolts(bolts), m_hurt(hurt)
{
    m_soundEffect = EffectType::shadowSurge;
}

void PlayerSkillChaojifeidan::play()
{
    PlayerSkillEffectBase::play();
    shoot();
    shakeShort();
    // The bolts are not counted, so the end comes at a fixed time, even if some still fly.
    setActionFinishDelay(3);
}

void PlayerSkillChaojifeidan::shoot()
{

    const Vec2 from = current::mage()->getSkillEnergyPoint();
    // The base angle is a plain 0: no enemy is looked for.
    for (float angle : CommonHelper::createDisAngles(0, m_bolts, 0)) {
        BaseBullet* bolt =
            BarrageManager::createBaseBullet(from, BulletType::player, BulletId::shadowBolt, false, m_hurt);
        BarrageManager::shootBullet(bolt, angle, speed, nullptr, bounces);
    }
}
