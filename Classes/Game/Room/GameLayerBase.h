#pragma once
#include "Classes/Base/BaseLayer.h"
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include "Classes/Game/Room/CurrentRoom.h"

class BaseEnemy;
class BaseObstacle;
class GameEntity;
struct GuankiaInfo;
enum class EnemyType : int;
enum class ObstacleType : int;

// A room as its level record describes it: the floor with the obstacles and enemies on their cells. The rooms of a
// run add the mage to it.
//
// A room is built while the scene before it still runs: until it has entered, ask the physics nothing and add nothing
// to the running scene.
class GameLayerBase : public BaseLayer {
public:
    static inline Weak<GameLayerBase> instanceGameLayerBase;

    GameLayerBase();
    ~GameLayerBase() override;
    virtual bool init(); // builds the run's present room; false when the level table has no such room

    Node* getGameScreen() const { return m_gameScreen; } // holds the map parent; it is what shakes
    MapParent* getMapParent() const { return m_mapParent; }
    GameMap* getGameMap() const { return m_gameMap; }
    GameData* getGameData() const;

    // Each list is in the order of creation. The dead stay in the first until the room ends.
    const std::vector<Strong<BaseEnemy>>& getEnemyies() const { return m_enemies; }
    const std::vector<BaseEnemy*>& getLiveEnemyies() const { return m_liveEnemies; }
    const std::vector<BaseObstacle*>& getNormalObstacles() const { return m_normalObstacles; }
    const std::vector<BaseObstacle*>& getSunkenObstacles() const { return m_sunkenObstacles; }

    // Null for a kind or an id that does not exist.
    BaseObstacle* createObstacle(ObstacleType type, int id, MapPos cell);
    BaseEnemy* createEnemy(EnemyType type, int id, MapPos cell, int chapter);
    void setEntityPosition(GameEntity* entity, MapPos cell);
    void removeLiveEnemy(BaseEnemy* enemy);
    void removeEnemy(BaseEnemy* enemy); // from both lists, which play never does
    CellFlags getVisitedObstaclePosMap(std::initializer_list<ObstacleType> types) const;

protected:
    virtual void onObstacleCreated(BaseObstacle*) {}

private:
    void initMap(const GuankiaInfo& record);
    void initObstacles(const GuankiaInfo& record);
    void initEnemyies(const GuankiaInfo& record);

    Node* m_gameScreen = nullptr;
    MapParent* m_mapParent = nullptr;
    GameMap* m_gameMap = nullptr;
    Strong<GameData> m_gameData;
    std::vector<Strong<BaseEnemy>> m_enemies;
    std::vector<BaseEnemy*> m_liveEnemies;
    std::vector<BaseObstacle*> m_normalObstacles;
    std::vector<BaseObstacle*> m_sunkenObstacles;
    std::vector<BaseObstacle*> m_obstacles; // of all kinds
};
