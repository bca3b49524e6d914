/*
 * Sends five puffs of an element's mist out from a point, spread over 135 degrees around the given
 * angle. Each grows, drifts and fades for about a second, then leaves.
 */
#include "Classes/Game/Game/Effect/Hit/AttriBlastEffect.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Entity/GameEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapZ.h"
#include "Classes/Util/RandUtil.h"

void AttriBlastEffect::show(SkillAttribute attribute, Vec2 point, float angle)
{
    constexpr int puffs = 5;
    constexpr float fan = 3 * pi / 4;
    addSelfToMapAndRomoveWithDelay(3, point, mapZ::mistBlasts);
    for (int i = 0; i < puffs; ++i) {
        GameEntity* puff = CacheFactory::getInstance()->createMist(attribute);
        // Without mist for this attribute the fan ends here; the empty node still goes by its
        // timer.
        if (!puff)
            return;
        // The first puff flies 67.5 degrees to one side of the angle, the third right along it and
        // the fifth 67.5 to the other side.
        const float heading = angle - fan / 2 + fan * i / (puffs - 1);
        add(puff, {.at = {0, 0}, .scale = 0.5f});
        puff->setColor({}); // a tail may have had it before
        puff->setOpacity(255);
        puff->setAngle(heading);

        const float scale = RandUtil::randFloat(0.9f, 1.1f);
        const float seconds = RandUtil::randFloat(0.9f, 1.1f);
        const Vec2 way = Vec2::polar(heading, RandUtil::randFloat(50, 60));
        puff->run({together({scaleTo(seconds, scale), moveBy(seconds, way), fadeOut(seconds)}), leave()});
    }
}
