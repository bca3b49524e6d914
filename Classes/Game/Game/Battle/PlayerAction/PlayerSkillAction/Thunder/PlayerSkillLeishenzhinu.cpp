/*
 * Drops a series of bolts on points chosen when the spell is cast. play() first adds the manager
 * of the thunder balls, then queues the strikes as one action. Each strike sends down a bolt and
 * hurts the area in the same moment, while the sparks and the ball follow when the bolt reaches
 * the floor. The effect finishes after the last strike's pause.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Thunder/PlayerSkillLeishenzhinu.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/LightingSprite.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/ThunderBallMgr.h"
#include "Classes/Service/AnimationSer.h"
#include "Classes/Util/RandUtil.h"

namespace {

constexpr float strikeRadius = 150;
constexpr float strikeInterval = 0.2f;

} // namespace

PlayerSkillLeishenzhinu::PlayerSkillLeishenzhinu(int strikes, const GameSkillThunderInfo& thunder, bool leavesBalls)
    : m_strikes(strikes), m_thunder(thunder), m_leavesBalls(leavesBalls)
{
    m_useBigSkillSound = true;
}

void PlayerSkillLeishenzhinu::play()
{
    PlayerSkillEffectBase::play();
    // This must exist before the first ball is made. It gets no callback, since the end of the
    // storm and not the last ball finishes this effect.
    m_balls = add(make<ThunderBallMgr>(nullptr));
    createLightings();
    shakeShort();
}

// A strike hurts as it begins, so that nobody walks out from under it.
void PlayerSkillLeishenzhinu::createLightings()
{
    // The strikes begin 0.2 seconds apart: with 10 points the last one starts at 1.8 and the
    // effect finishes at 2.0. That last pause is longer than a bolt's fall of 0.15 seconds, so the
    // last ball is made before the finish.
    Action storm;
    for (Vec2 point : spell::findStrikePoints(m_strikes)) {
        storm += call([=, this] {
            createLightSpirte(point);
            spell::strikeArea(point, strikeRadius, m_thunder);
        });
        storm += wait(strikeInterval);
    }
    run({storm, call([this] { onActionFinished(); })});
}

// The bolt lies on the map and may outlast this effect.
void PlayerSkillLeishenzhinu::createLightSpirte(Vec2 point)
{
    const auto [bolt, length] = spell::addSkyBolt(point);
    // The bolt starts its own length above the point and slides down. Sparks come at 0.12 seconds,
    // just before it lands, the ball at 0.15, and the bolt leaves at 0.3.
    bolt->setPosition(point + Vec2(0, length));
    bolt->run({moveTo(0.15f, point), call({this, [=, this] { createThunderBall(point); }}), wait(0.15f), leave()});
    bolt->run(callAfter(0.12f, {this, [=, this] { createGroundEffect(point); }}));
}

void PlayerSkillLeishenzhinu::createThunderBall(Vec2 point)
{
    if (m_leavesBalls)
        m_balls->createThunderBall(point, m_thunder);
}

// Sparks run over the floor as far as the strike has hurt.
void PlayerSkillLeishenzhinu::createGroundEffect(Vec2 point)
{
    constexpr int sparks = 35;
    constexpr float floorSlant = 0.75f;
    AnimationSer* animations = AnimationSer::getInstance();
    const Action flicker = animations->getRepeatForever(AnimType::bodyLightning);
    for (int i = 0; i < sparks; ++i) {
        Sprite* spark = make<Sprite>(animations->getAnimationFrame(AnimType::bodyLightning, RandUtil::randInt(1, 2)));
        add(spark,
            {.at = point, .scale = RandUtil::randFloat(0.7f, 1) * 0.3f, .rotation = RandUtil::randFloat(0, 360)});
        spark->run(flicker).setSpeed(RandUtil::randFloat(1.5f, 2));
        // The sparks spread evenly, 360 / 35 or about 10 degrees apart. The slant flattens their
        // circle to an ellipse 150 wide and 112.5 high from the centre, to suit the floor's
        // perspective.
        const Vec2 way = Vec2::polar(float(i) * 2 * pi / sparks, strikeRadius);
        // Leaving also ends the flicker, which would otherwise repeat without end.
        spark->run({easeOut(2, moveBy(0.25f, {way.x, way.y * floorSlant})), leave()});
    }
    ShakeScreen::shakeMiddle(pi / 2);
}
