#pragma once
#include "Classes/Service/Types/SkillAttribute.h"
#include "Classes/Service/Types/StrategyType.h"
#include "engine/math/Vec2.h"
#include <map>
#include <string_view>
#include <vector>

// How far the player has come over all runs.
struct ExpRankInfo {
    int rank = 0;
    int percent = 0; // of the way through the next rank, 0 to 99
};

// Rules that several parts of the game share.
struct CommonHelper {
    static bool isPadType(); // the screen is wider than a phone's

    static ExpRankInfo getExpRankInfo(int experience);

    // Points go row by row from the upper left, and the whole is centred.
    static Rect createRect(Vec2 center, Size size) { return Rect::around(center, size); }
    static std::vector<Vec2> getGridPoints(Vec2 center, int rows, int columns, Size cell, float gapX, float gapY);
    static std::vector<Vec2> getGridPoints(Vec2 center, int rows, int columns, float stepX, float stepY);
    // Radians: a fan around the base angle, or with a step of 0 a full circle from it.
    static std::vector<float> createDisAngles(float base, int count, float step);
    static std::vector<float> createOffsetAngles(float base, int count, float range); // each at random

    static std::vector<int> createRandNumberSequence(int count);            // 0 to count - 1, shuffled
    static std::vector<int> createRandIndexs(int low, int high, int count); // different ones, while there are any

    static bool isFileExist(std::string_view name); // as a picture of an atlas or as a file

    static bool isItemFeasibleTurn(); // late laps drop no more items
    static bool isEndlessTurnFinalGuankia(int roomIndex);
    static bool isEndlessTurnFinalGuankia();
    static bool isEndlessTurnFirstGuankiaAndNotFirstTurn();

    static int getEnemyChapterId(int baseId, int chapter);
    static int getEnemyChapterIdWithCurrentChapter(int baseId);
    static int createQuestionEnemyId(); // who stands in for a room's mystery enemy

    // The strategies of the skills in the bag.
    static std::map<StrategyType, int> getPlayerStrategySkillCount();
    static std::vector<StrategyType> getPlayerCurrentStrategys(); // those with two skills or more
    // The best rate, and its strategy when that is at least half complete.
    static void getPlayerMainStrategyCompleteRate(StrategyType& strategy, float& rate);
    static SkillAttribute getAttributeWithStrategyType(StrategyType strategy);
    static bool isAttributeStrategy(StrategyType strategy);
    static StrategyType getStrategyTypeWithAttribute(SkillAttribute attribute);

    static int getPlayerTotalCircleBallCount(); // orbs
    static int getPlayerTotalAttBulletCount();  // missiles
    static float getCircleBallRatio();          // 1 from twenty orbs on
    static float getAttributeBuffUpgradeRatio(int count) { return float(count) * 0.08f; }
    static int getMergeConditionNumber() { return 3; } // like skills that make one of the next rank
};
