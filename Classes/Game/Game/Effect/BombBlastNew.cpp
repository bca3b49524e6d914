/*
 * Draws an explosion from an element's pictures: two stacked flashes and a set of spreading rings.
 * One BlastGrowth drives both helpers and goes back to the caller, so anything that follows the
 * blast can keep pace with the rings. It is returned even when the attribute has no config and
 * nothing is drawn.
 */
#include "Classes/Game/Game/Effect/BombBlastNew.h"
#include "Classes/Game/Game/Common/AttributeConfig.h"
#include "Classes/Game/Game/GameNode/Map/MapZ.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "engine/picture/Sprite.h"

BlastGrowth BombBlastNew::show(Vec2 point, float radius, SkillAttribute attribute)
{
    const BlastGrowth growth = {.startRadius = 80, .endRadius = radius, .seconds = 0.297f};
    addSelfToMapAndRomoveWithDelay(2.3f, point, mapZ::bombBlasts);
    if (const AttributeConfig* element = ResConfigSer::getInstance()->getAttributeConfig(attribute)) {
        for (int layer = 0; layer < 2; ++layer) // one alone is too faint
            showVagueCircle("bomb_blast_circle_" + element->fileString + ".png", growth);
        showBlast("bomb_blast_ring_" + element->fileString + ".png", growth);
    }
    return growth;
}

void BombBlastNew::showVagueCircle(const std::string& picture, const BlastGrowth& growth)
{
    auto* flash = add(make<Sprite>(picture));
    // The flash starts as wide as the end radius and grows fourfold: for a radius of 200 it goes
    // from 200 to 800 across in about 0.22 seconds.
    flash->setScale(scaleForWidth(flash, growth.endRadius));
    flash->run({scaleTo(0.75f * growth.seconds, 4 * flash->getScale()), leave()});
}

// The inner rings catch up with the outermost and fade on the way, while all of them grow together.
void BombBlastNew::showBlast(const std::string& picture, const BlastGrowth& growth)
{
    constexpr int rings = 10;
    constexpr float innermostRadius = 10;
    auto* holder = add(make<Node>());
    for (int i = 0; i < rings; ++i) {
        // Spaces the rings evenly from 80 for the first to 10 for the last, about 7.8 apart.
        const float radius = growth.startRadius - i * (growth.startRadius - innermostRadius) / (rings - 1);
        auto* ring = holder->add(make<Sprite>(picture));
        ring->setScale(scaleForWidth(ring, 2 * radius));
        ring->run(together({
            scaleTo(growth.seconds, scaleForWidth(ring, 2 * growth.startRadius)),
            i == 0 ? Action{wait(growth.seconds), vanish()} : fadeOut(growth.seconds),
        }));
    }
    // The rings only grow to the start radius by themselves; the holder's scale does the rest. For
    // an end radius of 200 it is 2.5, which takes 80 to 200.
    holder->run(
        {together({rotateBy(0.3f, -135), scaleTo(growth.seconds, growth.endRadius / growth.startRadius)}), leave()});
}
