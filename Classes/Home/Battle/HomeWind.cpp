/*
 * Makes wind out of short-lived sprites. Each of the two nodes runs a repeating timer that adds
 * one streak, and blowAway() sends it off in a straight line and removes it at the end, so streaks
 * do not pile up.
 */
#include "Classes/Home/Battle/HomeWind.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Stage.h"
#include "engine/picture/Sprite.h"

namespace {

constexpr float travel = 3000;                          // off any screen
constexpr float paintedHeading = toRadians(210.75064f); // of the streak in its picture

Sprite* makeStreak()
{
    auto* streak = make<Sprite>("home_battle_flow.png");
    streak->setBlend(Blend::brighten);
    return streak;
}

void blowAway(Node* streak, float heading, float speed)
{
    // The time follows from the distance: at a speed of 1500 a streak flies for 3000 / 1500 = 2
    // seconds. leave() has to come last in the sequence.
    streak->run({moveBy(travel / speed, Vec2::polar(heading, travel)), leave()});
}

} // namespace

PlayerWindLine::PlayerWindLine()
{
    every(0.15f, "createLine", [this] { createLine(); });
}

void PlayerWindLine::createLine()
{
    // The counter is raised first, so the first streak is number 1 and flies to the right, the
    // second to the left, each up to 60 degrees off the horizontal.
    const float heading = RandUtil::randFloat(-pi / 3, pi / 3) + (++m_lineCount % 2 == 0 ? pi : 0);
    const float speed = RandUtil::randFloat(0.9f, 1.1f) * 1500;

    Sprite* line = add(makeStreak(), {.scale = 0.25f});
    // Turns the picture from its painted direction to the heading: a heading of 0 takes the full
    // 210.75 degrees, the painted heading none.
    line->setRotation(toDegrees(paintedHeading - heading));
    // Growth ends after 1000 of the 3000 units, whatever the speed.
    line->run(scaleTo(1000 / speed, RandUtil::randFloat(1.5f, 2)));
    blowAway(line, heading, speed);
}

HomePageFlows::HomePageFlows()
{
    every(0.5f, "createFlow", [this] { createFlow(); });
}

void HomePageFlows::createFlow()
{
    const auto [width, height] = stage::size();
    // Starts on the right edge, often above the window. Such a streak comes into view later,
    // because the painted heading leads down to the left. Flying along that heading, it needs no
    // rotation.
    const Vec2 start = {width, RandUtil::randFloat(0.7f, 1.9f) * height};
    Sprite* flow = add(makeStreak(), {.at = start, .scale = RandUtil::randFloat(0.7f, 1), .anchor = {0, 0}});
    blowAway(flow, paintedHeading, RandUtil::randFloat(0.8f, 1.2f) * 600);
}
