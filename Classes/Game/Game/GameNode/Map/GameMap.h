#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/Helper/Cells/MapPos.h"

// The floor of a room: its bricks, the unseen walls around it, and the rectangles that everybody measures by. It
// stands on the map parent's origin, so its points are the map's points unless they are called world points.
class GameMap : public BaseNode {
public:
    static constexpr int standardColumnCount = 11; // what a phone shows

    GameMap();
    void setBricks(int rows, int columns); // lays the floor and builds the walls, anew with each call
    void hideBrick(MapPos cell);           // a hole

    int getRowCount() const { return m_rows; }
    int getColumnCount() const { return m_columns; }
    Size getMapSize() const; // with a narrow edge around the bricks

    Vec2 getBrickPosition(MapPos cell) const; // its middle
    Vec2 getBrickPosition(int row, int column) const { return getBrickPosition({row, column}); }
    Vec2 getBrickWorldPosition(MapPos cell) const { return toWorld(getBrickPosition(cell)); }
    Vec2 getMapCenter() const { return m_bricks.center(); }

    Rect getMapBrickNodeBoundBox() const { return m_bricks; }
    Rect getMapBrickWorldBoundBox() const { return {toWorld(m_bricks.origin), m_bricks.size}; }
    Rect getMapWorldBoundBox() const;                                 // with the edge
    Rect getMapBulletWorldBoundBox() const;                           // bullets fly a little above the top row
    Rect getMapCharacterBoundBox(bool world, float margin = 0) const; // where a character's feet fit
    bool isPointInMap(Vec2 worldPoint) const { return getMapBrickWorldBoundBox().contains(worldPoint); }

private:
    void layBricks();
    void setPhysics();

    float m_cellSize;
    int m_rows = 0;
    int m_columns = 0;
    Rect m_bricks;
    Node* m_floor;
    Node* m_walls;
    CellGrid<Node*> m_brickNodes;
};

// An unseen wall of that PhysicsKind, over a rectangle in the parent's space.
void createStaticBody(Node* parent, int kind, const Rect& rect);
