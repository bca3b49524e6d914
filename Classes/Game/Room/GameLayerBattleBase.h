#pragma once
#include "Classes/Game/Room/GameLayerBase.h"

class GameDropItemHelper;
class PassDoorGroup;
class PhysicsController;
class PlayerSkillManager;
class Rocker;
class ShakeMgr;
enum class GuankiaType : int;

// A room with the mage in it, and the root of lobby, bar and battle. It has the joystick, the doors and the pause
// button, and it runs the frame: one step of physics with its contacts, then the mage's move, then the camera.
class GameLayerBattleBase : public GameLayerBase {
public:
    static inline Weak<GameLayerBattleBase> instanceGameLayerBattleBase;

    GameLayerBattleBase();
    ~GameLayerBattleBase() override;
    bool init() override;

    PlayerEntity* getPlayerEntity() const { return m_player; }
    PlayerSkillManager* getPlayerSkillManager() const { return m_skillManager; } // null until the room has entered
    ShakeMgr* getShakeMgr() const { return m_shakeMgr; }
    PassDoorGroup* getPassDoorGroup() const { return m_doors; } // null in a room without doors
    GameDropItemHelper* getDropItemHelper() const { return m_drops; }
    float getTopMapUIPosY() const { return m_topMapUIPosY; } // the top of the wall with the doors; 0 without doors
    bool isReady() const { return m_ready; }                 // the banner is over, and the player may steer

    const CellFlags& getMapObstaclePos() const { return m_obstacleCells; } // of any kind
    const CellFlags& getMapNormalObstaclePos() const { return m_normalCells; }
    const CellFlags& getMapSunkenObstaclePos() const { return m_sunkenCells; }
    const CellFlags& getMapBlockObstaclePos() const { return m_blockedCells; } // normal and sunken ones

    // Cell and drawing order. On an obstacle or off the map, updating keeps both as they are.
    static void resetEntityPosAndZorder(GameEntity* entity, MapPos cell, bool grounded);
    static void updateEntityPos(GameEntity* entity, bool grounded);
    static void adjustLocalZorderForObstacleNode(Node* node);

    // Unseen blocks, in the parent's space; none means the map's. The point is the middle of the lower edge.
    void createObstaclePhysics(const Rect& rect, Node* parent = nullptr);
    void createObstaclePhysics(Vec2 point, Size size, Node* parent = nullptr);
    void createObstacleBulletPhysics(const Rect& rect);

    bool getPlayerMoving() const { return m_playerMoving; }
    void playerStartMove();
    void playerMoving(float heading, float strength);
    void playerStopMove();
    void playerStopMoveWithShootBarrage(bool shoot);
    void setRockerEnabled(bool enabled, bool callEnd = true);

    // Holds all that is in the room, and the battle's clock. The stick is let go, since a paused room would not hear
    // the finger lift.
    void pauseRoom();
    void resumeRoom();

    void openPassDoors(bool withSound);
    void playerPassDoor(Vec2 doorPoint, GuankiaType next); // walks the mage out; once in a room

protected:
    void onEntered() override;
    void update(float dt) override;

    virtual void readyBattle();
    virtual void startBarrage() {}
    virtual void stopBarrage() {}

    void fillAroundFloor(); // with the colour of the map's sky
    void placePlayer(MapPos cell);
    static float getSafeTop(); // of the window, below a camera that is cut into it

private:
    void adjustObstacleZorders();
    void createNormalObstaclePhysics();
    void createNormalObstacleShadows();
    void initPlayer();
    void initPassDoor();
    void initMenu();
    void initRocker();
    void linkPlayerData();
    bool checkBannerWarnBeforeBattle(); // whether one is shown
    void onMainLoppStart();

    PlayerEntity* m_player = nullptr;
    PlayerSkillManager* m_skillManager = nullptr;
    ShakeMgr* m_shakeMgr = nullptr;
    PhysicsController* m_physicsController = nullptr;
    GameDropItemHelper* m_drops = nullptr;
    Rocker* m_rocker = nullptr;
    PassDoorGroup* m_doors = nullptr;
    CellFlags m_obstacleCells;
    CellFlags m_normalCells;
    CellFlags m_sunkenCells;
    CellFlags m_blockedCells;
    float m_topMapUIPosY = 0;
    std::int64_t m_pausedAt = 0;
    bool m_ready = false;
    bool m_playerMoving = false;
    bool m_passingDoor = false;
};
