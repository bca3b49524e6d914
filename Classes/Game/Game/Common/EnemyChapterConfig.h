#pragma once
#include "engine/core/Object.h"
#include <string>
#include <vector>

class TableRow;

// One group of a loop list: between minTimes and maxTimes, one of the alternatives is drawn and run.
struct EnemyChapterLoop {
    std::vector<std::vector<int>> alternatives; // ids of EnemyLoopConfig
    int minTimes = 1;
    int maxTimes = 1;

    bool operator==(const EnemyChapterLoop&) const = default;
};

enum class DieTriggerType : int { none = 0, enemies = 1, barrage = 2 };

// How one enemy behaves in one chapter, a row of "enemy_chapter_config.xml".
// It lists the steps that the enemy runs at the start, over and over, on request and on death.
struct EnemyChapterConfig : Object {
    static constexpr int s_chapterCount = 3;
    static constexpr const char* s_normalLoopColumns[] = {"normal_loop01", "normal_loop02", "normal_loop03",
                                                          "normal_loop04", "normal_loop05"};
    static constexpr int idOf(int enemyId, int chapter) { return enemyId * 10 + chapter; }

    EnemyChapterConfig() = default;
    explicit EnemyChapterConfig(const TableRow& row);

    int chapterId = 0;
    std::vector<int> onceLoopIds;
    std::vector<EnemyChapterLoop> manualLoops;
    std::vector<EnemyChapterLoop> deadLoops;
    std::vector<std::vector<EnemyChapterLoop>> normalLoops; // the transition counts them from 1
    std::string normalLoopTransition;
    bool hasNormalLoops = false;

    DieTriggerType dieTriggerType = DieTriggerType::none;
    int dieTriggerId = 0; // of the enemy or the barrage
    int dieTriggerCount = 0;

    float hpRate = 0;
    float speedRate = 0;
};

// Reads a cell like "1#2|3(2~3)_6#7": groups by "_", alternatives by "|", steps by "#", times in brackets.
std::vector<EnemyChapterLoop> cutChapterLoops(const TableRow& row, std::string_view column);
