/*
 * Sends out snowflakes that hurt by touch and shoot as they fly. Each flake runs two actions side
 * by side: the spiral flight, which ends in its burst and removal, and the timed shots, which take
 * the heading that the flight has set. The flakes move around m_center, which follows the mage,
 * while arrows and bursts belong to the skill, so positions are converted on the way. All flakes
 * fly equally long, so the last index can end the skill for all.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Ice/PlayerSkillXueHuaLenPan.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Util/QzVarActions.h"

namespace {

constexpr float bodyRadius = 100;
constexpr float nearRadius = 100;
constexpr float farRadius = 350;
constexpr float nearScale = 0.5f;
constexpr float legSeconds = 2;
constexpr float legDegrees = -720;

// One leg is two full turns, during which radius and size change together.
Action spiral(XueHuaSprite* flake, float fromRadius, float toRadius, float toScale)
{
    auto* orbit = QzCircleVarBy::create(legSeconds, {0, 0}, fromRadius, toRadius, legDegrees, QzVarAction::UNIFORM);
    orbit->setChangeRotationFunc([=](Node*, float heading) { flake->setAngle(heading); });
    return together({orbit, scaleTo(legSeconds, toScale)});
}

} // namespace

XueHuaSprite::XueHuaSprite(const GameSkillIceInfo& ice) : PlayerWeapon(ice.hurt, false)
{
    // Captures a copy, since the reference may not outlive the constructor.
    setOnHitEnemyFunc([ice](BaseEnemy* enemy) { ice.applyTo(enemy); });
    tiePhysicsCircle(bodyRadius, true);
    for (float rotation : {90.f, 0.f, -90.f, -180.f})
        add(make<Sprite>("ice_arrow.png"), {.rotation = rotation, .anchor = {0.5f, 0.2f}});
}

void PlayerSkillXueHuaLenPan::play()
{
    PlayerSkillEffectBase::play();
    m_center = spell::addMageFollower(this);
    for (int i = 0; i < m_snowflakes; ++i)
        createXueHua(i);
    shakeShort();
}

void PlayerSkillXueHuaLenPan::createXueHua(int index)
{
    const float angle = float(index) * 2 * pi / float(m_snowflakes);
    XueHuaSprite* flake =
        m_center->add(make<XueHuaSprite>(m_ice), {.at = Vec2::polar(angle, nearRadius), .scale = nearScale});
    flake->setAngle(angle + pi / 2);

    Action flight;
    // A cycle ends at the radius and size at which it began, so the next joins on without a jump.
    for (int cycle = 0; cycle < m_cycles; ++cycle)
        flight += {spiral(flake, nearRadius, farRadius, 1), spiral(flake, farRadius, nearRadius, nearScale)};
    const auto land = [=, this] {
        if (index == m_snowflakes - 1)
            onActionFinished();
        createXuehuaBlastEffect(flake);
    };
    flake->run({easeInOut(1.5f, flight), call(land), leave()});

    // One share more than there are arrows keeps the last shot ahead of the burst: 2 cycles last 8
    // seconds, so 7 arrows leave at seconds 1 to 7.
    const float interval = flight.getDuration() / float(m_arrowsEach + 1);
    flake->run(repeat(m_arrowsEach, callAfter(interval, [=, this] { shootIceArrow(flake); })));
}

void PlayerSkillXueHuaLenPan::shootIceArrow(const XueHuaSprite* flake)
{
    BattleHelper::createIceArrowAndShoot(toLocal(flake->getWorldPosition()), flake->getAngle(), m_ice, 0);
}

void PlayerSkillXueHuaLenPan::createXuehuaBlastEffect(const XueHuaSprite* flake)
{
    GameEffectHelper::showCommonAttributeBlastParticle(toLocal(flake->getWorldPosition()), SkillAttribute::ice);
}
