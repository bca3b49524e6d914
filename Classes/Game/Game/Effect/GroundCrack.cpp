/*
 * Shows a crack on the map's stain layer with twelve puffs of mist around it, using the shared
 * dust helpers for colour, direction and motion. The crack's wait of 0.8 and fade of 0.2 fill the
 * one second that the node lives.
 */
#include "Classes/Game/Game/Effect/GroundCrack.h"
#include "Classes/Game/Game/Effect/Hit/CommonDustEffect.h"
#include "Classes/Game/Game/GameNode/Map/MapZ.h"
#include "Classes/Util/RandUtil.h"
#include "engine/picture/Sprite.h"

void GroundCrack::show(Vec2 point)
{
    addSelfToMapAndRomoveWithDelay(1, point, mapZ::stains);
    showCrack();
    showMist();
}

void GroundCrack::showCrack() { add(make<Sprite>("ground_crack_big.png"))->run({wait(0.8f), fadeOut(0.2f)}); }

void GroundCrack::showMist()
{
    constexpr int puffs = 12;
    for (int i = 0; i < puffs; ++i) {
        // Starts at about a fifth of full size, 0.175 to 0.225, from which billow swells it to 1.2
        // and settles it at 1.
        auto* puff = add(make<Sprite>("common_mist.png"), {.scale = RandUtil::randFloat(0.7f, 0.9f) * 0.25f});
        puff->setColor(dust::drawGray(225));
        const Vec2 way = dust::drawWay(i, puffs, RandUtil::randFloat(126, 154), CommonDustEffect::floorRatio);
        puff->run({dust::billow(way, 1), fadeOut(RandUtil::randFloat(0.5f, 0.75f)), leave()});
    }
}
