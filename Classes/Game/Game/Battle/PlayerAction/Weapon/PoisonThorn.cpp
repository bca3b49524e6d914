/*
 * Takes a thorn through its short life: it is added to the map, its stock and then its spike
 * spring up, and half a second later they shrink in the opposite order. None of these steps hurts
 * anyone, so a skill that wants a hit has to call checkHurtEnemy while the thorn is there.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/PoisonThorn.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "engine/picture/Sprite.h"

namespace {

constexpr float hurtRadius = 100;
constexpr float dustSize = 60;

void springUp(Node* part, float delay)
{
    part->setScale(0);
    part->setOpacity(200);
    // Grows past its size to 1.2 and settles at 1, in 0.15 s together, just as long as the fade.
    part->run({wait(delay), together({{scaleTo(0.12f, 1.2f), scaleTo(0.03f, 1)}, fadeIn(0.15f)})});
}

} // namespace

PoisonThorn::PoisonThorn(const GameSkillPoisonInfo& info)
    : m_info(info), m_stock(add(make<Sprite>("poison_thorn_stock_1.png"), {.anchor = {0.5f, 0.2f}})),
      m_thorn(add(make<Sprite>("poison_thorn.png"), {.anchor = {0.5f, 0}}))
{
}

void PoisonThorn::runAppearAction()
{
    springUp(m_stock, 0);
    springUp(m_thorn, 0.15f);
}

void PoisonThorn::runDisappearAction()
{
    m_thorn->run(scaleTo(0.1f, 0));
    m_stock->run({wait(0.1f), scaleTo(0.1f, 0)});
}

void PoisonThorn::checkHurtEnemy()
{
    // The radius is fixed: the scale given to createPoisonThorn changes the picture and the dust,
    // but not the reach of the hit.
    BattleHelper::hurtAreaEnemys(getPosition(), hurtRadius, [this](BaseEnemy* enemy) {
        HurtEnemy::hurtEnemyWithContactPoint(enemy, {.hurt = m_info.hurt, .repelType = RepelType::normal},
                                             getPosition());
        m_info.applyTo(enemy);
    });
}

PoisonThorn* SkillCreator::createPoisonThorn(const GameSkillPoisonInfo& info, Vec2 point, float scale)
{
    auto* thorn =
        current::mapParent()->add(make<PoisonThorn>(info), {.at = point, .z = mapZ::standingAt(point), .scale = scale});
    thorn->runAppearAction();
    // Leaves after 0.5 + 1 s. The shrinking takes only 0.2 s of the last second, so it is over by
    // then. A caller must not use the bare pointer after that.
    thorn->run({wait(0.5f), call([thorn] { thorn->runDisappearAction(); }), wait(1), leave()});
    thorn->runFuncActionWithDelay([point, scale] { GameEffectHelper::createDust(point, dustSize * scale); }, 0.1f);
    return thorn;
}
