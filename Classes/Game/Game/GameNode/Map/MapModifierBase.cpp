/*
 * Supplies the scenery from which the themes choose, sized from the map's bounds and the window.
 * The constructor reads the current map and mage room, so both must exist by then, and the other
 * methods build on the bounds and cells that it stores. Brick edges are laid bottom first, since
 * the lower end of that strip sets the length of the sides and the place of the clouds. Floor
 * pieces share one grid of used cells, so each new one keeps clear of obstacles and of earlier
 * pieces.
 */
#include "Classes/Game/Game/GameNode/Map/MapModifierBase.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Component/ScrollObjects.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/GameStarGroup.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Map/Scenery.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/Tables/MapInfoSer.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Stage.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr float sideMargin = 54; // of a phone's screen, beside the map
constexpr int iceCreamMap = 4;
constexpr int gummyMap = 7;
constexpr int mostDrawsForACell = 100;

// Answers its lower end.
float layBottomStrip(Node* parent, int mapId, const Rect& bricks, int columns)
{
    // At the standard width this gives 3 + 4 = 7 pieces, in the variants 2, 1, 3, 1, 3, 1, 3. A
    // map twice as wide gets 14.
    const float widening = float(columns) / GameMap::standardColumnCount;
    const long pieceCount = std::lround(widening * 3) + std::lround(widening * 4);

    std::vector<Node*> pieces;
    float width = 0;
    for (int i = 0; i < pieceCount; ++i) {
        const int variant = i == 0 ? 2 : i % 2 ? 1 : 3;
        pieces.push_back(addPicture(parent, mapPicture(mapId, "edge_brick_bottom_" + std::to_string(variant))));
        width += pieces.back()->getWidth();
    }
    // Pictures without width, or no pieces at all, would make the scale below a division by zero.
    if (width <= 0)
        return bricks.minY();

    const float scale = bricks.size.width / width;
    Vec2 point = bricks.origin;
    for (Node* piece : pieces) {
        piece->setAnchor({0, 1});
        piece->setPosition(point);
        piece->setScale(scale);
        point.x += piece->getWidth() * scale;
    }
    return bricks.minY() - pieces[0]->getHeight() * scale;
}

// The pieces stand a cell apart and overlap by the rest of their height.
void laySideStrips(Node* parent, int mapId, const Rect& bricks, float bottom, float top)
{
    const std::string picture = mapPicture(mapId, "edge_brick_lr");
    const Size piece = make<Sprite>(picture)->getSize();
    const float overlap = piece.height - MapPos::cellSize;
    // The strip is as long as its count of cells plus one overlap. If 10.4 cells remain after the
    // overlap, 10 pieces are laid, and the scale stretches them a little so that they end exactly
    // at the bottom.
    const long count = std::max(1L, std::lround((top - bottom - overlap) / MapPos::cellSize));
    const float scale = (top - bottom) / std::max(1.f, count * MapPos::cellSize + overlap);
    // Half a scaled width outward, so that the strip's inner edge touches the bricks.
    for (const float x : {bricks.minX() - scale * piece.width / 2, bricks.maxX() + scale * piece.width / 2})
        for (int i = 0; i < count; ++i)
            addPicture(parent, picture,
                       {.at = {x, top - i * MapPos::cellSize * scale}, .scale = scale, .anchor = {0.5f, 1}});
}

} // namespace

// Bushes or rocks, one above the other on both sides of the map.
struct MapModifierBase::SideRow {
    int kinds;
    float fromMap;
    float step;       // as a share of each one's height
    bool keepsShape;  // the last one shrinks, rather than being squeezed
    bool withFirTree; // one on each side
};

// The sky's height is worked out from the map box, so the box must stay declared before it:
// members are initialised in the order of their declaration.
MapModifierBase::MapModifierBase()
    : m_mapId(CommonData::getInstance()->getMapID()), m_mapBox(current::map()->getMapWorldBoundBox()),
      m_upperSkyY(m_mapBox.maxY() + stage::size().height / 2), m_topUIY(current::mageRoom()->getTopMapUIPosY()),
      m_usedCells(current::mageRoom()->getMapObstaclePos())
{
    // With 11 columns the middle is 5, so columns 4 to 6 are taken in rows 1 and 2.
    const int middle = m_usedCells.getColumnCount() / 2;
    for (const int row : {1, 2}) // before the mage's feet
        for (const int column : {middle - 1, middle, middle + 1})
            m_usedCells.set({row, column}, true);

    if (GameDefineData::s_xmas)
        addColorLights(this, {m_mapBox.midX(), m_upperSkyY}, 150, 1);
}

void MapModifierBase::createClouds()
{
    const auto [width, height] = stage::size();
    const Color3B color = MapInfoSer::getMapInfo(m_mapId)->cloudColor;
    const auto makeCloud = [color](int index) {
        auto* cloud = make<Sprite>(numberedPicture("map_cloud", index % 2 + 1));
        cloud->setColor(color);
        cloud->setScale(2);
        return cloud;
    };
    for (const float y : {m_mapBox.minY() - height / 4, m_mapBox.maxY() + height / 4}) {
        add(ScrollObjects::create({m_mapBox.minX(), y + 150}, 6, makeCloud, width / 2, 120, 100));
        add(ScrollObjects::create({m_mapBox.minX() + width / 4, y - 150}, 6, makeCloud, width / 2, 80, 100));
    }
}

void MapModifierBase::createStars()
{
    Vec2 points[] = {{110, 404}, {244, 308}, {568, 256}, {394, 545}, {703, 461}, {1081, 590}, {1060, 316}, {819, 225}};
    // Only x stretches with the window: at twice the design width, 110 becomes 220. Heights keep
    // their scale and are merely shifted.
    for (Vec2& point : points)
        point = {point.x * stage::size().width / screen::designWidth, point.y + screen::designBottom()};
    const GameStarGroup::Stars stars = {.picture = mapPicture(m_mapId, "star"),
                                        .interval = 0.85f,
                                        .twinkling = true,
                                        .smallestScale = 0.3f,
                                        .jitter = 20};
    add(make<GameStarGroup>(points, stars), {.at = {0, m_topUIY}});
}

void MapModifierBase::createBGBuildings()
{
    if (CommonHelper::isPadType())
        return;
    Node* skyline = addPicture(this, numberedPicture("map_window", m_mapId == iceCreamMap ? iceCreamMap : 1),
                               {.at = {stage::size().width / 2, m_topUIY - 50}, .anchor = {0.5f, 0}});
    skyline->setScale(scaleForWidth(skyline, getPannedWidth()));
}

float MapModifierBase::getPannedWidth() const
{
    // A map two columns wider than the standard adds two cells to the design width.
    return screen::designWidth + (m_usedCells.getColumnCount() - GameMap::standardColumnCount) * MapPos::cellSize;
}

void MapModifierBase::createBrickEdges()
{
    Node* edges = current::mapParent()->add(make<Node>(), {.z = mapZ::edges});
    const Rect bricks = current::map()->getMapBrickWorldBoundBox();
    const float bottom = layBottomStrip(edges, m_mapId, bricks, m_usedCells.getColumnCount());
    laySideStrips(edges, m_mapId, bricks, bottom, m_topUIY);
    createWallClouds(bottom);

    constexpr float shadeWidth = 20;
    // Both shades lie within the bricks' bounds, so the right one starts its own width before the
    // edge.
    for (const float x : {bricks.minX(), bricks.maxX() - shadeWidth})
        m_childCreator.createColorRectNode(Rect(x, bottom, shadeWidth, m_topUIY - bottom), {23, 18, 20, 80}, this, -1);
}

void MapModifierBase::createWallClouds(float wallFoot)
{
    // The anchor puts three quarters of the picture below the wall's foot and one quarter over it.
    addPicture(current::mapParent(), mapPicture(m_mapId, "wall_clouds"),
               {.at = {m_mapBox.midX(), wallFoot}, .z = mapZ::edges, .scale = 2, .anchor = {0.5f, 0.75f}});
}

void MapModifierBase::createFloorModifiers(const std::string& picture, int count)
{
    for (int placed = 0; placed < count; ++placed) {
        // The draws are limited because a crowded floor may have no free cell left. Such a room
        // gets fewer pieces, where an open loop would hang.
        for (int draw = 0; draw < mostDrawsForACell; ++draw) {
            // The outermost rows and columns are left out, as their cells have a neighbour outside
            // the map and would be refused.
            const MapPos cell = {RandUtil::randInt(1, m_usedCells.getRowCount() - 2),
                                 RandUtil::randInt(1, m_usedCells.getColumnCount() - 2)};
            if (!isPosVisitedForModifier(cell)) {
                addPicture(this, picture, {.at = current::map()->getBrickPosition(cell)});
                setPosVisitedForModifier(cell);
                break;
            }
        }
    }
}

// Counts a cell beyond the map as taken, and asks that before it reads the flag. A cell is free
// only if its neighbours are too: after a piece in column 3 has marked 2 to 4, column 5 of that
// row is refused and column 6 is the nearest that will do.
bool MapModifierBase::isPosVisitedForModifier(MapPos cell) const
{
    const auto isTaken = [&](MapPos step) { return !m_usedCells.contains(cell + step) || m_usedCells[cell + step]; };
    return isTaken({0, 0}) || std::ranges::any_of(neighbourSteps, isTaken);
}

// Call it only for a cell that has passed the check above, which proves that its neighbours lie on
// the map.
void MapModifierBase::setPosVisitedForModifier(MapPos cell)
{
    m_usedCells.set(cell, true);
    for (const MapPos step : neighbourSteps)
        m_usedCells.set(cell + step, true);
}

void MapModifierBase::createSideLeafs()
{
    // A step of 0.9 makes neighbouring bushes overlap by a tenth of the lower one's height.
    createSideRow({.kinds = 8, .fromMap = sideMargin, .step = 0.9f, .keepsShape = false, .withFirTree = false});
}

void MapModifierBase::createSideRocks(int kinds)
{
    // A step of 1.2 leaves a gap of a fifth of each rock's height.
    createSideRow({.kinds = kinds,
                   .fromMap = sideMargin + 10,
                   .step = 1.2f,
                   .keepsShape = true,
                   .withFirTree = GameDefineData::s_xmas && m_mapId == gummyMap});
}

// Fills each side from the bottom up until too little room is left. Both sides draw on one random
// list, so the right goes on where the left stopped: with 8 kinds and 5 pieces on the left, it
// begins with the sixth.
void MapModifierBase::createSideRow(const SideRow& row)
{
    if (CommonHelper::isPadType())
        return;
    Node* holder = current::mapParent()->addSpecEffectChild(make<Node>());
    const std::vector<int> kinds = CommonHelper::createRandNumberSequence(row.kinds);
    const bool firstTreeOnLeft = RandUtil::rand0_1();
    std::size_t next = 0;

    for (const bool left : {true, false}) {
        // An index of -1 matches no piece, so a row without trees never shows one.
        const int treeIndex = row.withFirTree ? RandUtil::randInt(0, 2) : -1;
        const float x = left ? m_mapBox.minX() - row.fromMap : m_mapBox.maxX() + row.fromMap;
        float y = m_mapBox.minY() + RandUtil::randFloat(10, 100);
        for (int index = 0;; ++index) {
            const int kind = kinds[next++ % kinds.size()] + 1;
            auto* piece =
                make<Sprite>(index == treeIndex ? numberedPicture("xmas_modifier", left == firstTreeOnLeft ? 1 : 2)
                                                : mapPicture(m_mapId, "modifier_" + std::to_string(kind)));
            const float height = piece->getHeight();
            const float room = m_mapBox.maxY() - y;
            // A height of zero would never move y on, and the loop would not end. With 150 points
            // left, a piece 200 high is scaled to 0.75; with 90 left it is dropped, and the side
            // is done.
            if (height <= 0 || room < height / 2)
                break;
            const float scale = std::min(1.f, room / height);
            // Anchored at its outer edge, so a wide piece grows towards the map and not off the
            // screen.
            holder->add(piece, {.at = {x, y}, .anchor = {left ? 0.f : 1.f, 0}});
            piece->setScale(row.keepsShape ? scale : 1, scale);
            piece->setFlipped(!left, false);
            y += row.step * height * scale;
        }
    }
}
