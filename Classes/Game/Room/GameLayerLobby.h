#pragma once
#include "Classes/Game/Room/GameLayerBattleBase.h"

class LobbyDoor;

// The entrance hall of the dessert building, where every run begins. It draws a floor of its own; the lift at its top
// opens as the mage comes up the hall, and takes him to the first room.
class GameLayerLobby : public GameLayerBattleBase {
public:
    bool init() override;

    LobbyDoor* getLift() const { return m_lift; }
    Rect getExitArea() const; // before the lift

private:
    void initData();
    void initEnter();
    void initBricks();
    void initSideBar();
    void initStairs();
    void initPillar();
    void initTopWall();
    void initXmasNode();
    void initTriggers();
    void initGuide();

    Vec2 getGridPoint(float rows, float columns) const { return m_floor.origin + Vec2(columns, rows) * m_cellSize; }
    Vec2 getTopCenter() const { return {m_floor.midX(), m_floor.maxY()}; }
    Vec2 getBottomCenter() const { return {m_floor.midX(), m_floor.minY()}; }

    Node* m_ground = nullptr;
    LobbyDoor* m_lift = nullptr;
    Rect m_floor;
    float m_cellSize = 0;
    int m_rows = 0;
    int m_columns = 0;
};
