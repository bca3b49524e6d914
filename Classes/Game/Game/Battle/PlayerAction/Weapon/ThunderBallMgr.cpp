/*
 * Makes the balls as its own children, lists them in a ThunderBallSystem that links them to the
 * mage, and shoots them. A ball that dies comes back through onBallBurst, which takes it off the
 * list and shows the blast. When the list is empty the owner is told, and told again if later
 * balls burst too.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/ThunderBallMgr.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/SkillWeapons.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/ThunderBallSystem.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"

namespace {

constexpr float ballSpeed = 450;

} // namespace

ThunderBallMgr::ThunderBallMgr(Function<void()> onFinish)
    : m_onFinish(std::move(onFinish)), m_system(add(make<ThunderBallSystem>(current::mage()->getCenterNode(), 1)))
{
    m_system->start();
}

void ThunderBallMgr::createThunderBall(Vec2 point, const GameSkillThunderInfo& info)
{
    createThunderBallWithShootAngle(point, info, (point - current::mage()->getPosition()).heading());
}

void ThunderBallMgr::createThunderBallWithShootAngle(Vec2 point, const GameSkillThunderInfo& info, float angle)
{
    ThunderBall* ball = add(make<ThunderBall>(info), {.at = point});
    m_system->insertThunderBall(ball);
    ball->setDeadOnHitEnemy(true);
    // Set before the shot, so that the ball's end is noticed however early it comes. A ball left
    // in the system would hold back m_onFinish.
    ball->setOnDeadEffectFunc({this, [this, ball](Vec2 end) { onBallBurst(ball, end); }});
    BattleHelper::shootObject(
        ball, angle, ballSpeed, [ball] { ball->weaponDead(); }, false, false, 0);
}

void ThunderBallMgr::onBallBurst(ThunderBall* ball, Vec2 point)
{
    // Taken off before the count is read: for the last ball the count is then 0.
    m_system->removeThunderBall(ball);
    GameEffectHelper::showThunderBallBlast(point);
    // Kept at the end, as the owner's function may call clear() on this manager.
    if (m_system->getThunderBallCount() == 0)
        m_onFinish();
}
