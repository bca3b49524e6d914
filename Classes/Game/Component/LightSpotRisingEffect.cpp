/*
 * Lets dots of light appear at random points of a rectangle, drift away and vanish. show() resets
 * m_look and starts an endless action that calls createLightSpot, where each dot gets its own
 * actions and removes itself. changeRate and setStableScale therefore belong after show(), which
 * would overwrite m_look; they shape the dots still to come, not those already on their way.
 */
#include "Classes/Game/Component/LightSpotRisingEffect.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Util/RandUtil.h"

namespace {

float around(float middle, float variance) { return middle + variance * RandUtil::randFloat(-1, 1); }

float drawHeading(LightSpotRisingEffect::MoveAngleType type)
{
    if (type == LightSpotRisingEffect::ANY_DIRECTION)
        return RandUtil::randFloat(0, 2 * pi);
    // Any type besides UP and ANY_DIRECTION strays up to 15 degrees to either side of straight up.
    return type == LightSpotRisingEffect::UP ? pi / 2 : around(pi / 2, pi / 12);
}

} // namespace

LightSpotRisingEffect* LightSpotRisingEffect::show(const Rect& area, float lifeTime, float interval, Node* parent)
{
    parent->add(this);
    m_area = area;
    m_look = {};
    m_spawning = run(forever({call([this] { createLightSpot(); }), wait(interval)}));
    if (lifeTime > 0) {
        // Stopping this node's actions ends the spawning, while the dots run actions of their own.
        // At rate 1 the slowest needs 1.6 seconds, 0.1 to appear and 300 / 200 to move, which fits
        // into the 2 seconds.
        const auto end = [this] {
            stopActions();
            removeSelfWithDelay(2); // the last dots finish their way
        };
        runFuncActionWithDelay(end, lifeTime);
    }
    return this;
}

void LightSpotRisingEffect::changeRate(float rate)
{
    // Applies to both the spawning and the flight: a rate of 2 halves the interval and each new
    // dot's travel time, so about as many dots are in the air as before. It must be above 0, as
    // the travel time is divided by it.
    m_look.rate = rate;
    m_spawning.setSpeed(rate);
}

void LightSpotRisingEffect::setStableScale(float scale)
{
    // With equal scales and no variance the dots neither differ in size nor swell.
    m_look.appearScale = m_look.targetScale = scale;
    m_look.appearScaleVar = m_look.targetScaleVar = 0;
}

void LightSpotRisingEffect::createLightSpot()
{
    const Vec2 point = {RandUtil::randFloat(m_area.minX(), m_area.maxX()),
                        RandUtil::randFloat(m_area.minY(), m_area.maxY())};
    const float heading = drawHeading(m_look.moveAngleType);
    const float distance = RandUtil::randFloat(150, 300);
    const float seconds = distance / (RandUtil::randFloat(200, 300) * m_look.rate);

    BaseSprite* spot = add(BaseSprite::create(m_look.picture),
                           {.at = point, .scale = around(m_look.appearScale, m_look.appearScaleVar)});
    const Action swell = scaleTo(seconds / 2, around(m_look.targetScale, m_look.targetScaleVar));
    const Action disappear = m_look.disappearType == SHRINK ? scaleTo(seconds / 2, 0) : fadeOut(seconds / 2);
    // Comes before the opacity and the actions are set, so a caller may alter the dot, but an
    // opacity set there is overwritten.
    m_look.onSpot(spot);
    spot->setOpacity(0);
    // Swelling and disappearing take half the time each, one after the other, and so end together
    // with the movement that runs beside them.
    spot->run({fadeIn(0.1f), together({moveBy(seconds, Vec2::polar(heading, distance)), {swell, disappear}}), leave()});
}
