/*
 * Plays a one-shot skeleton animation on the map at a random rotation, and does nothing while
 * there is no map.
 */
#include "Classes/Game/Game/Effect/HitGlowEffect.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/RandUtil.h"

std::string HitGlowEffect::getAnimname(HitGlowType type)
{
    // In the order of HitGlowType, whose value is the index.
    static constexpr const char* names[] = {"hit_glow_player", "hit_glow_soft", "hit_glow_hard"};
    // A negative value turns into a huge one here and fails the check too.
    return std::size_t(type) < std::size(names) ? names[std::size_t(type)] : "";
}

void HitGlowEffect::show(Vec2 point, HitGlowType type)
{
    MapParent* map = current::mapParent();
    if (!map)
        return;
    const std::string name = getAnimname(type);
    BaseSkeletonAnimation* glow = BaseSkeletonAnimation::create(name, 0.75f);
    map->addChildWithSkeletonAnimFactor(name, glow, mapZ::hitGlows);
    glow->setPosition(point);
    glow->setRotation(RandUtil::randFloat(0, 360));
    // Hidden as soon as it ends, removed a tenth of a second later.
    const float seconds = glow->setOnceAnimation("animation", "", [glow] { glow->setVisible(false); });
    glow->removeSelfWithDelay(seconds + 0.1f);
}
