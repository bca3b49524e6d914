/*
 * Spreads a ring of dust puffs over the floor and holds the helpers for colour, direction and
 * motion that other dust effects share. A larger size gives more puffs, a wider ring and, within
 * limits, bigger puffs. Each puff sits in a holder that carries it outwards, shrinks to nothing
 * and leaves.
 */
#include "Classes/Game/Game/Effect/Hit/CommonDustEffect.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/GameNode/Map/MapZ.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>
#include <cmath>

Color3B dust::drawGray(int darkest)
{
    const auto gray = std::uint8_t(RandUtil::randFloat(float(darkest), 255));
    return {gray, gray, gray};
}

Vec2 dust::drawWay(int index, int count, float distance, float verticalRatio)
{
    // Each puff strays by half a slot at most, so the ring looks uneven but has no large gaps. Of
    // 12 puffs, number 0 flies between -15 and 15 degrees.
    const Vec2 way = Vec2::polar((index + RandUtil::randFloat(-0.5f, 0.5f)) * 2 * pi / count, distance);
    return {way.x, way.y * verticalRatio};
}

Action dust::billow(Vec2 way, float scale)
{
    return together({easeOut(4, moveBy(0.25f, way)), {scaleTo(0.2f, 1.2f * scale), scaleTo(0.05f, scale)}});
}

CommonDustEffect* CommonDustEffect::show(Vec2 point, float size, float verticalRatio)
{
    addSelfToMapAndRomoveWithDelay(5, point, mapZ::standingAt(point));
    const float scale = std::clamp(size / 90, 0.6f, 1.f);
    // A size of 72 gives 7 puffs at scale 0.8; a size of 30 still gives 5, at 0.6.
    const int count = std::max(5, int(std::lround(size / 10)));
    const Action breathe = forever({scaleTo(0.2f, 0.9f), scaleTo(0.2f, 1)});
    for (int i = 0; i < count; ++i) {
        auto* holder = add(make<Node>(), {.scale = 0.5f}); // shrinks while the puff in it breathes
        BaseSprite* puff = holder->add(CacheFactory::getInstance()->createSprite(dust::picture),
                                       {.scale = scale * RandUtil::randFloat(0.3f, 0.7f)});
        puff->setColor(dust::drawGray(200));

        const Vec2 way = dust::drawWay(i, count, size * RandUtil::randFloat(0.9f, 1.2f), verticalRatio);
        const float settling = RandUtil::randFloat(0.25f, 1);
        holder->run({dust::billow(way, scale), scaleTo(settling, 0), leave()});
        // Breathing starts after the holder's billow of 0.25 seconds, and no later than halfway
        // through its shrinking. It has no end of its own; it stops when the holder leaves.
        puff->run({wait(0.25f + RandUtil::randFloat(0, std::min(settling / 2, 0.4f))), breathe});
    }
    return this;
}
