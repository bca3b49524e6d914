#pragma once
#include "Classes/Service/Types/EnemyType.h"
#include "Classes/Service/Types/GuankiaType.h"
#include "Classes/Service/Types/ObstacleType.h"
#include "engine/core/Object.h"
#include <string>
#include <vector>

class TableRow;

// An obstacle or an enemy on a cell. Row 0 is the bottom one, column 0 the left one.
struct GuankiaEntry {
    int row = 0;
    int column = 0;
    int kind = 0;
    int id = 0; // the obstacle's variant, or the enemy's id

    ObstacleType obstacleType() const { return static_cast<ObstacleType>(kind); }
    EnemyType enemyType() const { return static_cast<EnemyType>(kind); }
    bool operator==(const GuankiaEntry&) const = default;
};

// All that the level table says of a room, as a value that can be copied.
struct GuankiaLayout {
    int id = 0;
    int rowCount = 0;
    int columnCount = 0;
    int mapId = 1;
    int difficultyId = 1;
    bool noviceMode = false; // for the very first run
    GuankiaType type = GuankiaType::normal;
    std::vector<GuankiaEntry> obstacles;
    std::vector<GuankiaEntry> enemies;

    bool operator==(const GuankiaLayout&) const = default;
};

// One room ("guankia") of the level table: its grid, its map theme and what stands in it.
// The battle scene builds the room from it.
struct GuankiaInfo : Object, GuankiaLayout {
    GuankiaInfo() = default;
    explicit GuankiaInfo(GuankiaLayout layout) : GuankiaLayout(std::move(layout)) {}

    // The table may place things above or below the grid: ask before putting one on the map.
    bool isOnGrid(const GuankiaEntry& entry) const;
    int getBossEnemyIDIfExisted() const; // 1 when the room has no boss
};

GuankiaLayout readGuankia(const TableRow& row);
std::string writeGuankia(const GuankiaLayout& room); // its line in the level table
int adjustObstacleIDWithMapID(int id, int mapId);    // a brick that the map does not have becomes its first
