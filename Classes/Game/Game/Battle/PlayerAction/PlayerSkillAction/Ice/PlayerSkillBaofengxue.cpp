/*
 * Drops ice arrows one after another on landing points that are chosen once, at the cast, and
 * strikes the area around each point as its arrow lands. The skill ends by a timer worked out from
 * the number of arrows.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Ice/PlayerSkillBaofengxue.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"

namespace {

constexpr float arrowInterval = 0.07f;
constexpr float fallSeconds = 0.5f;
constexpr int cellsAway = 8;

} // namespace

PlayerSkillBaofengxue::PlayerSkillBaofengxue(int arrows, const GameSkillIceInfo& ice) : m_arrows(arrows), m_ice(ice)
{
    m_useBigSkillSound = true;
}

void PlayerSkillBaofengxue::play()
{
    PlayerSkillEffectBase::play();
    shootIceArrowGroup();
    // With 11 arrows the last starts at 0.7 seconds and lands at 1.2; the skill and the frost end
    // at 1.7.
    const float seconds = float(m_arrows - 1) * arrowInterval + 1;
    GameEffectHelper::createIceAtmosphere(seconds);
    shakeShort();
    setActionFinishDelay(seconds);
}

void PlayerSkillBaofengxue::shootIceArrowGroup()
{
    Action rain;
    for (Vec2 landing : spell::findStrikePoints(m_arrows, cellsAway))
        rain += {call([=, this] { createAndShootIceArrow(landing); }), wait(arrowInterval)};
    run(rain);
}

void PlayerSkillBaofengxue::createAndShootIceArrow(Vec2 landing)
{
    // Set back against the direction of the fall, so that the arrow comes in at fallingIceAngle.
    const Vec2 start = landing - Vec2::polar(spell::fallingIceAngle, spell::fallingIceDistance);
    spell::dropIceArrow(this, m_ice, start, landing, fallSeconds, [=, this] {
        spell::strikeArea(landing, spell::fallingIceRadius, m_ice);
        ShakeScreen::shakeWeak(pi / 2);
    });
}
