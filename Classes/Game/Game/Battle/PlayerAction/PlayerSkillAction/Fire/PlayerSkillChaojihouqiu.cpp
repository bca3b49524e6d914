/*
 * Throws fire balls at a steady interval and counts their bursts. The balls are children of the
 * skill and not of the mage, so his steps don't drag them along once thrown. Whichever ball bursts
 * last brings m_ballsLeft to 0 and ends the skill, in whatever order they burst.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Fire/PlayerSkillChaojihouqiu.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/SkillWeapons.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/AudioSer.h"

namespace {

constexpr float ballSpeed = 1500;
constexpr float ballInterval = 0.25f;

} // namespace

void PlayerSkillChaojihouqiu::play()
{
    PlayerSkillEffectBase::play();
    m_ballsLeft = m_ballCount;
    shakeShort();
    run(repeat(m_ballCount, {call([this] { shootFireBall(createFireBall()); }), wait(ballInterval)}));
}

FireBall* PlayerSkillChaojihouqiu::createFireBall()
{
    FireBall* ball = add(make<FireBall>(m_fire), {.at = current::mage()->getSkillEnergyPoint(), .scale = 0.5f});
    ball->setRepelType(RepelType::strong);
    ball->setDeadOnHitEnemy(true);
    // The angle is read when the ball bursts, since shootFireBall() sets it only after this; it
    // gives the shake its direction.
    ball->setOnDeadEffectFunc({this, [=, this](Vec2 point) { onBallBurst(point, ball->getAngle()); }});
    return ball;
}

void PlayerSkillChaojihouqiu::shootFireBall(FireBall* ball)
{
    // Asked for anew at each throw, so later balls follow an enemy that has moved.
    const float angle = GameHelper::getDefaultSkillAttackAngle(true, ballSpeed);
    ball->setAngle(angle);
    ball->run(scaleTo(0.25f, 1.75f));
    spell::throwAtWall(ball, angle, ballSpeed);
}

void PlayerSkillChaojihouqiu::onBallBurst(Vec2 point, float angle)
{
    GameEffectHelper::showSuperFireBallBlast(point, 1.25f);
    ShakeScreen::shakeMiddle(angle);
    AudioSer::getInstance()->playEffect(EffectType::bigFireBallBlast);
    if (--m_ballsLeft == 0)
        onActionFinished();
}
