/*
 * Drops flakes from random points along the top at a steady interval, each on a straight, slightly
 * slanted path that ends with its removal. On entering, it first places some flakes partway down.
 */
#include "Classes/Game/Game/Effect/SnowFlakeView.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Stage.h"
#include "engine/picture/Sprite.h"
#include <cmath>

namespace {

constexpr float leastSpeed = 150;
constexpr float greatestSpeed = 400;
constexpr float spread = toRadians(12); // to either side of straight down

} // namespace

void SnowFlakeView::onEntering()
{
    const float meanSpeed = m_weather.speedFactor * (leastSpeed + greatestSpeed) / 2;
    // Fall time divided by interval, both of which must be above zero: 4 seconds at 0.5 make 8.
    // Half of them are placed now, at 0, 1/8, 2/8 and 3/8 of the way.
    const int flakesInTheAir = int(std::ceil(getTravelLength() / meanSpeed / m_weather.interval));
    for (int i = 0; i < flakesInTheAir / 2; ++i)
        createSnowFlake(float(i) / flakesInTheAir);
    every(m_weather.interval, "createSnowFlake", [this] { createSnowFlake(0); });
}

// With room to spare for a slanted fall.
float SnowFlakeView::getTravelLength() const { return (m_weather.startHeight - m_weather.endHeight) * 1.3597946f; }

void SnowFlakeView::createSnowFlake(float progress)
{
    const Vec2 start = {RandUtil::randFloat(0, stage::size().width), m_weather.startHeight};
    const float scale = RandUtil::randFloat(m_weather.largestScale / 4, m_weather.largestScale);
    const float slant = RandUtil::randFloat(-1, 1) * spread;
    const float speed = m_weather.speedFactor * RandUtil::randFloat(leastSpeed, greatestSpeed);
    const Vec2 way = Vec2::polar(slant - pi / 2, getTravelLength());

    auto* flake = add(make<Sprite>(m_weather.picture), {.at = start + way * progress, .scale = scale});
    // The time shrinks with the way that is left, so the speed stays the same.
    flake->run({moveTo(getTravelLength() / speed * (1 - progress), start + way), leave()});
    // Turns 10.5 to 18 degrees a second, in a direction that follows the slant.
    if (m_weather.spin)
        flake->run(forever(rotateBy(1, std::copysign(RandUtil::randFloat(0.7f, 1.2f) * 15, slant))));
}
