/*
 * Builds a room from its table record: the map first, then obstacles, then enemies. The order
 * matters, because the map turns a cell into the position where an entity is put. The lists filled
 * here answer later questions about the room, such as which cells are covered. Enemies stand in
 * two lists: removeLiveEnemy takes one out of the live list alone, removeEnemy out of both.
 */
#include "Classes/Game/Room/GameLayerBase.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/BaseObstacle.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "engine/core/Log.h"
#include <algorithm>

namespace {

constexpr int mysteryEnemyId = 1000;
constexpr float brickLift = 20; // its picture is taller than its cell
constexpr float thornLift = 10;

// It is placed all the same. An enemy out there dies as soon as it starts.
void reportIfOffGrid(const GuankiaInfo& record, const GuankiaEntry& entry)
{
    if (!record.isOnGrid(entry))
        writeLog("Room %d: row %d, column %d is off its grid", record.id, entry.row, entry.column);
}

} // namespace

GameLayerBase::GameLayerBase() : m_gameData(make<GameData>()) {}

// The flag keeps enemies out of a room. It is cleared along with the room, or later ones would
// stay empty too.
GameLayerBase::~GameLayerBase() { CommonData::getInstance()->setTestBlend(false); }

GameData* GameLayerBase::getGameData() const { return m_gameData; }

bool GameLayerBase::init()
{
    const GuankiaInfo* record = GuankiaInfoSer::getInstance()->getGuankiaInfo(current::record().id);
    if (!record)
        return false;
    // Set before the parts are built, so that code they run can already find this room. Without a
    // record init has left by now, and the pointer keeps its value.
    instanceGameLayerBase = this;
    initMap(*record);
    initObstacles(*record);
    initEnemyies(*record);
    return true;
}

void GameLayerBase::initMap(const GuankiaInfo& record)
{
    m_gameScreen = add(make<Node>(), {.at = screen::center()}); // so that a shake turns it about the middle
    // Moved back by as much as its parent was moved forward, so points on the map count from the
    // screen's corner and not from its middle.
    m_mapParent = m_gameScreen->add(make<MapParent>(), {.at = -screen::center()});
    m_gameMap = m_mapParent->add(make<GameMap>(), {.z = mapZ::floor});
    m_gameMap->setBricks(record.rowCount, record.columnCount);
}

void GameLayerBase::initObstacles(const GuankiaInfo& record)
{
    for (const GuankiaEntry& entry : record.obstacles) {
        reportIfOffGrid(record, entry);
        // An unknown kind is logged and passed over, and the rest of the room is still built.
        if (!createObstacle(entry.obstacleType(), entry.id, {entry.row, entry.column}))
            writeLog("Room %d: %d is no kind of obstacle", record.id, entry.kind);
    }
}

void GameLayerBase::initEnemyies(const GuankiaInfo& record)
{
    const CommonData* game = CommonData::getInstance();
    // A recovered room and a blend test get none of the enemies in the record.
    if (game->getRecoverGuankia() || game->getTestBlend())
        return;
    const int chapter = game->getEnemyLoopChapter();
    // In chapter 1 of a normal game the boss fights alone, and the other enemies of the record are
    // left out. In later chapters they come along.
    const bool bossAlone = game->isNormalGame() && game->getGuankiaType() == GuankiaType::boss && chapter == 1;
    for (const GuankiaEntry& entry : record.enemies) {
        const EnemyType type = entry.enemyType();
        if (type < EnemyType::normal || type > EnemyType::boss) {
            writeLog("Room %d: %d is no kind of enemy", record.id, entry.kind);
        } else if (type == EnemyType::boss || !bossAlone) {
            reportIfOffGrid(record, entry);
            createEnemy(type, entry.id, {entry.row, entry.column}, chapter);
        }
    }
}

void GameLayerBase::setEntityPosition(GameEntity* entity, MapPos cell)
{
    entity->setPosition(m_gameMap->getBrickPosition(cell));
    entity->setMapPos(cell);
    // The depth is worked out from the position, so it must be set after it. Whoever moves the
    // entity later has to set it again.
    entity->setZ(mapZ::standingAt(entity->getPosition()));
}

BaseObstacle* GameLayerBase::createObstacle(ObstacleType type, int id, MapPos cell)
{
    BaseObstacle* obstacle = BaseObstacle::create(type, id);
    if (!obstacle)
        return nullptr;
    setEntityPosition(m_mapParent->add(obstacle), cell);
    m_obstacles.push_back(obstacle);
    switch (type) {
    case ObstacleType::normal:
        // The lift changes the height from which setEntityPosition took the depth, so that is
        // worked out again. The map cell stays as it was.
        obstacle->setY(obstacle->getY() + brickLift);
        obstacle->setZ(mapZ::standingAt(obstacle->getPosition()));
        m_normalObstacles.push_back(obstacle);
        break;
    case ObstacleType::thorn:
        obstacle->setY(obstacle->getY() + thornLift);
        // A fixed depth, which the lift above does not affect.
        obstacle->setZ(mapZ::thorns);
        break;
    case ObstacleType::sunken:
        obstacle->setZ(mapZ::sunken);
        m_sunkenObstacles.push_back(obstacle);
        break;
    case ObstacleType::dynamicThorn:
        obstacle->setZ(mapZ::thorns);
        break;
    }
    // Comes last, so the obstacle already has its place, its depth and its entry in the lists.
    onObstacleCreated(obstacle);
    return obstacle;
}

BaseEnemy* GameLayerBase::createEnemy(EnemyType type, int id, MapPos cell, int chapter)
{
    // The id is exchanged before the enemy is created from it. Outside a running game it is kept.
    if (id == mysteryEnemyId && GameRoot::getInstance()->isGaming())
        id = CommonHelper::createQuestionEnemyId();
    BaseEnemy* enemy = BaseEnemy::create(type, id, chapter);
    if (!enemy)
        return nullptr;
    setEntityPosition(m_mapParent->add(enemy), cell);
    // Must follow setEntityPosition, whose result it records as the starting point.
    enemy->setSourcePoint(enemy->getPosition());
    if (!enemy->getEnemyConfig()->traits.startsUnmirrored)
        enemy->setFlippedX(cell.column > m_gameMap->getColumnCount() / 2);
    m_enemies.emplace_back(enemy);
    m_liveEnemies.push_back(enemy);
    // Called once the enemy is placed, turned and in both lists, so its first state can build on
    // them.
    enemy->initCharacterState();
    m_gameData->addEnemyCount(1);
    return enemy;
}

// Erasing an enemy that is no longer in the list does nothing, so removeEnemy may follow for the
// same one.
void GameLayerBase::removeLiveEnemy(BaseEnemy* enemy) { std::erase(m_liveEnemies, enemy); }

void GameLayerBase::removeEnemy(BaseEnemy* enemy)
{
    removeLiveEnemy(enemy);
    std::erase(m_enemies, enemy);
}

CellFlags GameLayerBase::getVisitedObstaclePosMap(std::initializer_list<ObstacleType> types) const
{
    CellFlags cells(m_gameMap->getRowCount(), m_gameMap->getColumnCount());
    for (const BaseObstacle* obstacle : m_obstacles) {
        if (std::ranges::find(types, obstacle->getObstacleType()) == types.end())
            continue;
        const MapPos extent = obstacle->getExtraPos();
        // An extent of 0 or 1 marks the obstacle's own cell alone; 2 or 3 reaches one cell further
        // each way, as -3 / 2 is cut to -1. Rows and columns are taken separately, so the marked
        // cells form a rectangle around the obstacle.
        for (int up = -extent.row / 2; up <= extent.row / 2; ++up)
            for (int right = -extent.column / 2; right <= extent.column / 2; ++right)
                cells.set(obstacle->getMapPos() + MapPos{up, right}, true);
    }
    return cells;
}
