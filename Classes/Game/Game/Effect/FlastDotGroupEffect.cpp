/*
 * Starts rising light spots at a rate that follows the area, but at least ten a second: 400 by 600
 * gives 12, so 1/12 is passed as the interval.
 */
#include "Classes/Game/Game/Effect/FlastDotGroupEffect.h"
#include "Classes/Game/Component/LightSpotRisingEffect.h"
#include <algorithm>

LightSpotRisingEffect* FlastDotGroupEffect::show(const Rect& area, float seconds, Node* parent, float rate)
{
    constexpr float areaOfASpot = 20000; // in each second
    const int spotsASecond = std::max(10, int(area.size.width * area.size.height / areaOfASpot));
    LightSpotRisingEffect* spots = LightSpotRisingEffect::create()->show(area, seconds, 1.f / spotsASecond, parent);
    spots->changeRate(rate);
    return spots;
}
