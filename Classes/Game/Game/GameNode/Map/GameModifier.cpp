/*
 * Dresses a room in the scenery of its map. GameModifier looks up the map's number in a table and
 * adds the matching theme, whose constructor puts the pieces together from the shared base and
 * adds its own lights. Those constructors measure the current map and add to the map parent, so
 * both must exist, with the bricks laid, before a GameModifier is made. The bar has a small
 * modifier of its own that does not use the table.
 */
#include "Classes/Game/Game/GameNode/Map/GameModifier.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/Caches.h"
#include "Classes/Game/Game/GameNode/Map/GameLightingBase.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Map/Scenery.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Stage.h"

namespace {

// Places the light relative to the map's middle; a negative aboveCenter puts it below.
void light(std::string_view picture, int count, int opacity, float aboveCenter = 0)
{
    GameLightingBase::createLightWithFilename(picture, count, opacity,
                                              current::map()->getMapCenter() + Vec2(0, aboveCenter));
}

// Blueberries.
struct MapModifierOne : MapModifierBase {
    MapModifierOne()
    {
        createStars();
        createClouds();
        createSideRocks(8);
        createBGBuildings();
        createBrickEdges();
        GameLightingBase::createDark(1, 255);
        GameLightingBase::createLight(1, 127);
    }
};

// A jungle of matcha.
struct MapModifierTwo : MapModifierBase {
    MapModifierTwo()
    {
        createStars();
        createClouds();
        createBGBuildings();
        createGrassAndFlower();
        createFloorBlocks();
        createBrickEdges();
        createSideLeafs();
        GameLightingBase::createDark(2, 255);
        GameLightingBase::createLight(1, 255);
    }

    // One tuft for every three full rows: 11 rows ask for 3, and fewer than three rows for none.
    void createGrassAndFlower() { createFloorModifiers("map2_grass_1.png", current::map()->getRowCount() / 3); }
};

// Molten tiramisu.
struct MapModifierThree : MapModifierBase {
    MapModifierThree()
    {
        createStars();
        createClouds();
        createBGBuildings();
        createBrickEdges();
        createSideLeafs();
        GameLightingBase::createLight(2, 255);
    }
};

// A valley of ice cream.
struct MapModifierFour : MapModifierBase {
    MapModifierFour()
    {
        createStars();
        createClouds();
        createBGBuildings();
        createSideRocks(3);
        createBrickEdges();
        light("map4_light_1.png", 1, 150);
    }
};

// Plains of chocolate.
struct MapModifierFive : MapModifierBase {
    MapModifierFive()
    {
        createStars();
        createClouds();
        createBGBuildings();
        createSideRocks(6);
        createBrickEdges();
        // One light 300 above the middle and another 300 below it. Each is laid twice, which
        // brightens more than a single picture at opacity 150.
        light("map5_light_2.png", 2, 150, 300);
        light("map5_light_1.png", 2, 150, -300);
    }
};

// A desert of cheese.
struct MapModifierSix : MapModifierBase {
    MapModifierSix()
    {
        createSkyBg();
        createStars();
        createClouds();
        createBubbles();
        createBGBuildings();
        createBrickEdges();
        createSideLeafs();
        light("map6_light_1.png", 1, 255);
    }

    void createSkyBg()
    {
        // Anchored at its lower edge, the strip fills the height from m_topUIY up to m_upperSkyY.
        // Pads go without it.
        if (!CommonHelper::isPadType())
            stretch(addPicture(this, "map6_sky.png", {.at = {m_mapBox.midX(), m_topUIY}, .anchor = {0.5f, 0}}),
                    {getPannedWidth(), m_upperSkyY - m_topUIY});
    }

    void createBubbles()
    {
        // The timer starts with the theme and adds a bubble every 0.8 seconds.
        every(0.8f, "updateCreateBubble", [this] {
            const Vec2 point{stage::size().width / 2 + RandUtil::randFloat(-550, 550),
                             m_topUIY + RandUtil::randFloat(100, 200)};
            Node* bubble = add(SpriteCacheMgr::getInstance()->getResetSprite("map6_bubble.png"), {.at = point});
            // Width, opacity and motion are set for each bubble, since the sprite comes from a
            // cache.
            bubble->setScale(scaleForWidth(bubble, RandUtil::randFloat(60, 150)));
            bubble->setOpacity(0);
            // Between 3.5 and 6 seconds, so about six bubbles are in the air at a time.
            const float seconds = 5 * RandUtil::randFloat(0.7f, 1.2f);
            // The fade ends after 0.2 seconds while the rise goes on. leave() then removes the
            // bubble; without it they would pile up for as long as the room lasts.
            bubble->run({together({moveBy(seconds, {0, stage::size().height / 2}), fadeIn(0.2f)}), leave()});
        });
    }
};

// A wilderness of gummy sweets.
struct MapModifierSeven : MapModifierBase {
    MapModifierSeven()
    {
        createStars();
        createClouds();
        createBGBuildings();
        createSideRocks(8);
        createBrickEdges();
        light("map7_light.png", 1, 255);
    }
};

// The roof of the building, where the queen waits.
struct MapModifierFinalBoss : MapModifierBase {
    MapModifierFinalBoss()
    {
        const Rect bricks = current::map()->getMapBrickNodeBoundBox();
        const float x = m_mapBox.midX();
        addPicture(this, "map100_center.png", {.at = bricks.center(), .scale = 2});
        addPicture(this, "map100_building_sign.png", {.at = {x, m_mapBox.maxY() - 15}, .anchor = {0.5f, 0}});
        // Goes to the map parent, unlike the other pictures here. The scale follows the map's
        // width: a box of 940 gives 2, a wider one more. It hangs down from its upper edge.
        addPicture(current::mapParent(), "map100_building_body.png",
                   {.at = {x, m_mapBox.maxY() - 30}, .scale = 2 * m_mapBox.size.width / 940, .anchor = {0.5f, 1}});
        Node* wall =
            addPicture(this, "map100_battlefield_height.png", {.at = {x, m_mapBox.minY()}, .anchor = {0.5f, 1}});
        // Fitted to the bricks, not to the map box that gives it its position.
        wall->setScale(scaleForWidth(wall, bricks.size.width));
        light("map100_light_1.png", 1, 255, 500);
        light("map100_light_2.png", 1, 255, -500);
    }
};

// Turns each theme into a plain function of one type, so the table below can hold them all and a
// theme is built only when its function is called.
template <class Modifier>
Node* makeTheme()
{
    return make<Modifier>();
}

constexpr std::pair<int, Node* (*)()> themes[] = {
    {1, makeTheme<MapModifierOne>},   {2, makeTheme<MapModifierTwo>},         {3, makeTheme<MapModifierThree>},
    {4, makeTheme<MapModifierFour>},  {5, makeTheme<MapModifierFive>},        {6, makeTheme<MapModifierSix>},
    {7, makeTheme<MapModifierSeven>}, {100, makeTheme<MapModifierFinalBoss>},
};

} // namespace

GameModifier::GameModifier()
{
    // Each number stands in the table once, so at most one theme is added; a map without an entry
    // gets no scenery from here. A new theme needs its struct and a row in the table.
    for (const auto& [mapId, makeModifier] : themes)
        if (mapId == CommonData::getInstance()->getMapID())
            add(makeModifier());
}

// Takes only sky pieces from the base and lays no lights. The caller passes the height for the
// wall clouds.
MapModifierBar::MapModifierBar(float wallFoot)
{
    createStars();
    createClouds();
    createWallClouds(wallFoot);
}
