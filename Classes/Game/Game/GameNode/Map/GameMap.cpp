/*
 * Lays a room's floor, builds the walls around it and answers questions about its measures.
 * setBricks first fixes the rectangle m_bricks, from which the bricks, the walls and the bounding
 * boxes are all derived; until then that rectangle is not set up. Inner walls follow the bricks
 * closely, while the upper outer wall stands higher to leave bullets some room.
 */
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Service/PhysicsSer.h"
#include "Classes/Service/Tables/GuankiaTypeInfoSer.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Stage.h"
#include "engine/picture/Sprite.h"

namespace {

constexpr float edge = 17;
constexpr Size footBox = {75, 37.5f};
constexpr float upperWallInset = MapPos::cellSize / 2 - footBox.height / 2 - 5; // feet stop in the top row's middle
constexpr float walkerWallThickness = 500;
constexpr float bulletWallThickness = 100;
constexpr float bulletWallOverhang = 250; // closes the corners
constexpr float bulletHeadroom = 110;

constexpr int firstMapWithRareBricks = 5;
constexpr float rareBrickChance = 0.015f;
constexpr int iceCreamMap = 4;

int getBrickID(int mapId, MapPos cell)
{
    // About 3 bricks in 200 on these maps, drawn anew each time the floor is laid.
    if (mapId >= firstMapWithRareBricks && RandUtil::randFloat(0, 1) <= rareBrickChance)
        return 3;
    // A chequerboard: cells (0, 0) and (1, 1) get variant 1, cell (0, 1) gets variant 2.
    return cell.row % 2 == cell.column % 2 ? 1 : 2;
}

float getCellSizeExtra()
{
    const GuankiaTypeInfo* type = GuankiaTypeInfoSer::getGuankiaTypeInfo(CommonData::getInstance()->getGuankiaType());
    return type ? type->cellSizeExtra : 0;
}

} // namespace

// The cell size is read once, here, so CommonData must already have the room's type when the map
// is made.
GameMap::GameMap()
    : m_cellSize(MapPos::cellSize + getCellSizeExtra()), m_floor(add(make<Node>())), m_walls(add(make<Node>()))
{
}

void GameMap::setBricks(int rows, int columns)
{
    m_rows = std::max(rows, 0);
    m_columns = std::max(columns, 0);
    const Size size = Size(m_columns, m_rows) * m_cellSize;
    // Centred across the stage, and raised by the edge so that the rim around the bricks starts at
    // height 0.
    m_bricks = {{(stage::size().width - size.width) / 2, edge}, size};
    layBricks();
    setPhysics();
}

// The bricks are opaque, and so are the pits that replace them: nothing is drawn below.
void GameMap::layBricks()
{
    m_floor->removeChildren();
    const int mapId = CommonData::getInstance()->getMapID();
    // The grid holds plain pointers to bricks that were just removed, so it is replaced together
    // with them.
    m_brickNodes = {m_rows, m_columns};
    for (int row = 0; row < m_rows; ++row) {
        for (int column = 0; column < m_columns; ++column) {
            const int variant = getBrickID(mapId, {row, column});
            Node* brick = m_floor->add(make<Sprite>(QzStringUtil::format("map%d_floor_brick_%d.png", mapId, variant)),
                                       {.at = getBrickPosition(row, column)});
            // Small pictures are stretched to fill the cell, but larger ones are never shrunk, so
            // they overlap their neighbours.
            brick->setScale(std::max(1.f, scaleForWidth(brick, m_cellSize)),
                            std::max(1.f, scaleForHeight(brick, m_cellSize)));
            if (mapId == iceCreamMap && variant == 2)
                brick->setColor({245, 245, 245});
            m_brickNodes.set({row, column}, brick);
        }
    }
}

void GameMap::hideBrick(MapPos cell)
{
    if (Node* brick = m_brickNodes[cell])
        brick->setVisible(false);
}

void GameMap::setPhysics()
{
    // Without this, a second setBricks would leave the walls of the former size standing.
    m_walls->removeChildren();
    const auto [left, bottom] = m_bricks.origin;
    const auto [width, height] = m_bricks.size;

    float thick = walkerWallThickness;
    createStaticBody(m_walls, PhysicsKind::innerWall, {left, bottom - thick, width, thick});
    // The only inner wall that reaches into the bricks; the other three begin at their border.
    createStaticBody(m_walls, PhysicsKind::innerWall, {left, bottom + height - upperWallInset, width, thick});
    createStaticBody(m_walls, PhysicsKind::innerWall, {left - thick, bottom, thick, height});
    createStaticBody(m_walls, PhysicsKind::innerWall, {left + width, bottom, thick, height});

    thick = bulletWallThickness;
    const float over = bulletWallOverhang;
    createStaticBody(m_walls, PhysicsKind::outerWall, {left - over, bottom - thick, width + 2 * over, thick});
    createStaticBody(m_walls, PhysicsKind::outerWall,
                     {left - over, bottom + height + bulletHeadroom, width + 2 * over, thick});
    createStaticBody(m_walls, PhysicsKind::outerWall, {left - thick, bottom - over, thick, height + 2 * over});
    createStaticBody(m_walls, PhysicsKind::outerWall, {left + width, bottom - over, thick, height + 2 * over});
}

Size GameMap::getMapSize() const { return {m_bricks.size.width + 2 * edge, m_bricks.size.height + 2 * edge}; }

Vec2 GameMap::getBrickPosition(MapPos cell) const
{
    // Rows count upward from the bottom: cell (0, 0) has its middle half a cell right of and above
    // the bricks' origin.
    return m_bricks.origin + Vec2(cell.column + 0.5f, cell.row + 0.5f) * m_cellSize;
}

Rect GameMap::getMapWorldBoundBox() const { return {toWorld(m_bricks.origin - Vec2(edge, edge)), getMapSize()}; }

Rect GameMap::getMapBulletWorldBoundBox() const
{
    Rect box = getMapBrickWorldBoundBox();
    // Only the top moves, by the same headroom that the upper outer wall leaves.
    box.size.height += bulletHeadroom;
    return box;
}

Rect GameMap::getMapCharacterBoundBox(bool world, float margin) const
{
    const Rect box = world ? getMapBrickWorldBoundBox() : m_bricks;
    // Half a foot box comes off each side, so a character whose centre stays inside keeps its feet
    // on the bricks. The margin also counts on each side: 10 takes 95 from the width.
    return Rect::around(box.center(),
                        {box.size.width - footBox.width - 2 * margin, box.size.height - footBox.height - 2 * margin});
}

void createStaticBody(Node* parent, int kind, const Rect& rect)
{
    Node* holder = parent->add(make<Node>(), {.at = rect.center()});
    // Must come before the next line, which needs the body.
    PhysicsSer::tiePhysicsBox(holder, BitmaskHelper::getBitmask(kind), kind, rect.size);
    holder->getBody()->dynamic = false;
}
