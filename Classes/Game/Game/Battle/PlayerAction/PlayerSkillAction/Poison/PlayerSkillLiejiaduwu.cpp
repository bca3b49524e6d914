/*
 * Surrounds the mage with poison thorns. play() moves the effect to the mage and leaves rows,
 * timing and damage to a SkillComEffectPoison. The two public alternatives work on their own:
 * showPoisonMist() is a picture only, while showBullets() fires one bullet after another, each
 * sharing its damage among the enemies it visits.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Poison/PlayerSkillLiejiaduwu.h"
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SkillComEffects.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/EjectionEnemys.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapZ.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/Types/BulletId.h"
#include "Classes/Util/RandUtil.h"
#include <cmath>

namespace {

constexpr int thornsPerRow = 6;

} // namespace

PlayerSkillLiejiaduwu::PlayerSkillLiejiaduwu(int rows, const GameSkillPoisonInfo& poison)
    : m_rows(rows), m_poison(poison)
{
    m_showPlayingHint = false;
}

void PlayerSkillLiejiaduwu::play()
{
    PlayerSkillEffectBase::play();
    setZ(mapZ::movingShadows);
    // The base play() puts a new effect on the map's origin, so the move to the mage has to follow
    // it.
    setPosition(current::mage()->getPosition());
    add(make<SkillComEffectPoison>(m_rows, thornsPerRow, m_poison));
    setActionFinishDelay(1);
}

void PlayerSkillLiejiaduwu::showPoisonMist()
{
    constexpr int puffs = 50;
    constexpr float seconds = 0.35f;
    for (int i = 0; i < puffs; ++i) {
        Sprite* puff = add(make<Sprite>("common_mist.png"), {.scale = RandUtil::randFloat(0.9f, 1.1f) * 1.25f});
        puff->setColor(GameHelper::getAttributeColor(SkillAttribute::poison));
        puff->setOpacity(int(RandUtil::randFloat(180, 210)));
        // Every puff has a slot of 7.2 degrees and strays at most half of it to either side: puff
        // 1 lies between 3.6 and 10.8. The ring looks uneven but has no large gaps.
        const float angle = (2 * float(i) + RandUtil::randFloat(-1, 1)) * pi / puffs;
        // The height is cut to three quarters, so the ring looks flat on the floor: 400 wide is
        // 300 high.
        const Vec2 way = Vec2::polar(angle, RandUtil::randFloat(380, 420));
        puff->run(easeOut(2, moveBy(seconds, {way.x, 0.75f * way.y})));
        // Runs beside the move: the puff begins to fade when half of its time is over.
        puff->run({wait(seconds / 2), fadeOut(seconds / 2), leave()});
    }
}

void PlayerSkillLiejiaduwu::showBullets()
{
    // The finish follows the last shot, not the last hit: 5 rows finish after half a second, even
    // if bullets still fly.
    run({repeat(m_rows, {call([this] { showEjectionBullet(); }), wait(0.1f)}), call([this] { onActionFinished(); })});
}

void PlayerSkillLiejiaduwu::showEjectionBullet()
{
    const int enemies = int(GameHelper::getEnableHurtEnemies().size());
    // Without enemies there is nothing to visit, and shareOf() would divide by zero.
    if (enemies == 0)
        return;
    BaseBullet* bullet = BarrageManager::createBaseBullet(current::mage()->getSkillEnergyPoint(), BulletType::player,
                                                          BulletId::slimeDart, true, 0);

    // Hits come from the plan's onHit; touching enemies on the way must not add more.
    bullet->setPhysicsEnable(false);

    // With 3 enemies a damage of 100 becomes 33 for each, from each bullet.
    const auto shareOf = [=](int whole) { return int(std::lround(float(whole) / float(enemies))); };
    const GameSkillPoisonInfo share = {shareOf(m_poison.hurt), shareOf(m_poison.additionHurt)};
    const EjectionEnemys::Plan plan = {
        .count = enemies,
        .speed = 2000,
        .range = 2208,
        .onHit = [=](BaseEnemy* enemy, float angle) { spell::strike(enemy, share, angle); },
        .onFinish = {bullet, [=] { bullet->bulletDead(true); }},
    };
    current::battle()->add(make<EjectionEnemys>(bullet, plan))->start();
}
