/*
 * Answers questions that many parts of the game ask: experience ranks, layouts of points and
 * angles, random draws, laps of the endless mode, and the strategies of the skills in the bag. It
 * keeps no state; each answer is worked out afresh from the tables, the present game and the
 * current run. The strategy questions build on one count of the bag's skills, and the orb and
 * missile totals on one sum over their ranks.
 */
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Game/Common/EnemyChapterConfig.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Game/Main/GuankiaProgress/GuankiaProgressManager.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/RandUtil.h"
#include "engine/data/Files.h"
#include "engine/picture/Picture.h"
#include <algorithm>
#include <numeric>

namespace {

// Laps count from 0, so these are laps 0 to 5.
constexpr int lapsWithItems = 6;
// A strategy with more skills than this in the table still counts as complete with this many.
constexpr int skillsOfCompleteStrategy = 8;
constexpr float mostOrbs = 20;

// Each chapter knows more of the mystery enemies, and the first five maps add one of their own.
constexpr int mysteryEnemies[] = {20, 40, 110, 10, 50, 60, 150, 180, 190, 30, 70, 170};
// How many entries from the front of mysteryEnemies each chapter may draw. The last number must
// not exceed that list's length, and there must be a number for each chapter that
// getEnemyLoopChapter can return.
constexpr int mysteryEnemiesOfChapter[] = {3, 9, 12};
constexpr int mysteryEnemyOfMap[] = {80, 90, 100, 120, 130};

int currentLap() { return current::statistics().getGameTurn(); }

const PlayerData::HeldSkills& bag() { return current::player()->getSkillInfos(true); }

// Adds up rank numbers, not cards, so raising the rank of a skill can raise the total. Skills
// without a table row add nothing.
int sumRankNumbers(StrategyType strategy)
{
    int sum = 0;
    for (const HoldingSkillInfo* skill : bag())
        if (const SkillConfig* config = ResConfigSer::getInstance()->getSkillConfig(skill->type))
            sum += config->containsStrategyType(strategy) ? config->getRankNumber(skill->rank) : 0;
    return sum;
}

} // namespace

bool CommonHelper::isPadType() { return AppRoot::getInstance()->getPadType(); }

ExpRankInfo CommonHelper::getExpRankInfo(int experience)
{
    experience = std::max(experience, 0); // it comes from the saved data
    const ResConfigSer* tables = ResConfigSer::getInstance();
    // With next ranks that cost 100 and then 200, their totals are 100 and 300. An experience of
    // 150 passes the first and is 50 of 200 into the second: rank 1, 25 percent.
    int reached = 0;
    for (int rank = 1; const ExpRankConfig* next = tables->getExpRankConfig(rank); ++rank) {
        if (experience < next->totalScore)
            return {rank - 1, int(float(experience - reached) / float(next->score) * 100)};
        reached = next->totalScore;
    }
    // Past the last row there is no next rank to measure against, so the percent stays 0.
    return {tables->getExpRankCount(), 0};
}

std::vector<Vec2> CommonHelper::getGridPoints(Vec2 center, int rows, int columns, Size cell, float gapX, float gapY)
{
    return getGridPoints(center, rows, columns, cell.width + gapX, cell.height + gapY);
}

std::vector<Vec2> CommonHelper::getGridPoints(Vec2 center, int rows, int columns, float stepX, float stepY)
{
    // Half of the whole span lies on each side of the centre: three columns with a step of 100
    // start 100 to the left. A single point falls on the centre itself.
    const Vec2 first = center + Vec2(-float(columns - 1) * stepX, float(rows - 1) * stepY) / 2;
    std::vector<Vec2> points;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column)
            points.push_back(first + Vec2(float(column) * stepX, -float(row) * stepY));
    return points;
}

std::vector<float> CommonHelper::createDisAngles(float base, int count, float step)
{
    // Four angles with a step of 0 lie a quarter turn apart, starting at the base. Three with a
    // step of 0.2 around 0 are -0.2, 0 and 0.2.
    std::vector<float> angles;
    for (int i = 0; i < count; ++i)
        angles.push_back(step == 0 ? base + float(i) * (2 * pi) / float(count)
                                   : base - float(count - 1) * step / 2 + float(i) * step);
    return angles;
}

std::vector<float> CommonHelper::createOffsetAngles(float base, int count, float range)
{
    std::vector<float> angles;
    for (int i = 0; i < count; ++i)
        angles.push_back(base + RandUtil::randFloat(-range, range));
    return angles;
}

std::vector<int> CommonHelper::createRandNumberSequence(int count)
{
    // A negative count gives an empty list; as a vector's size it would turn into a huge number.
    std::vector<int> numbers(std::max(count, 0));
    std::iota(numbers.begin(), numbers.end(), 0);
    RandUtil::shuffle(numbers);
    return numbers;
}

std::vector<int> CommonHelper::createRandIndexs(int low, int high, int count)
{
    // Repeated draws are thrown away, so the limit by the size of the range is what ends the loop:
    // 5 numbers wanted from 1 to 3 give three. The range should be small, or much larger than the
    // count.
    std::vector<int> drawn;
    while (int(drawn.size()) < std::min(count, high - low + 1))
        if (const int next = RandUtil::randInt(low, high); !std::ranges::count(drawn, next))
            drawn.push_back(next);
    return drawn;
}

bool CommonHelper::isFileExist(std::string_view name) { return pictures::find(name) || files::exists(name); }

bool CommonHelper::isItemFeasibleTurn() { return currentLap() < lapsWithItems; }

bool CommonHelper::isEndlessTurnFinalGuankia(int roomIndex)
{
    if (!CommonData::getInstance()->isEndlessMode())
        return false;
    // The lap ends with the last room of the progress, and rooms count from 0: with 30 rooms it is
    // room 29.
    const int rooms = current::mode()->getGuankiaProgressManager()->getTotalGuankiaCount();
    return expect(rooms > 0) && roomIndex + 1 == rooms;
}

bool CommonHelper::isEndlessTurnFinalGuankia()
{
    return isEndlessTurnFinalGuankia(CommonData::getInstance()->getGuankiaIndex());
}

bool CommonHelper::isEndlessTurnFirstGuankiaAndNotFirstTurn()
{
    const CommonData* game = CommonData::getInstance();
    return game->isEndlessMode() && currentLap() > 0 && game->getGuankiaIndex() == 0;
}

int CommonHelper::getEnemyChapterId(int baseId, int chapter) { return EnemyChapterConfig::idOf(baseId, chapter); }

int CommonHelper::getEnemyChapterIdWithCurrentChapter(int baseId)
{
    return getEnemyChapterId(baseId, CommonData::getInstance()->getEnemyLoopChapter());
}

int CommonHelper::createQuestionEnemyId()
{
    const CommonData* game = CommonData::getInstance();
    // Chapters below 1 are read as the first, which keeps the index inside the array.
    const int common = mysteryEnemiesOfChapter[std::max(game->getEnemyLoopChapter(), 1) - 1];
    const int map = game->getMapID();
    const bool mapHasOne = map >= 1 && map <= int(std::size(mysteryEnemyOfMap));
    // The map's own enemy takes one extra lot behind the common ones. In chapter 1 on map 2 the
    // lots are 0 to 3, and lot 3 gives enemy 90. Without such an enemy the top lot is left out, so
    // the map array is not read out of range.
    const int lot = RandUtil::randInt(0, mapHasOne ? common : common - 1);
    return lot < common ? mysteryEnemies[lot] : mysteryEnemyOfMap[map - 1];
}

std::map<StrategyType, int> CommonHelper::getPlayerStrategySkillCount()
{
    // A skill with several strategies counts for each of them, so the counts can add up to more
    // than the bag holds.
    std::map<StrategyType, int> counts;
    for (const HoldingSkillInfo* skill : bag())
        if (const SkillConfig* config = ResConfigSer::getInstance()->getSkillConfig(skill->type))
            for (const StrategyType strategy : config->strategies)
                ++counts[strategy];
    return counts;
}

std::vector<StrategyType> CommonHelper::getPlayerCurrentStrategys()
{
    std::vector<StrategyType> strategies;
    for (const auto& [strategy, skills] : getPlayerStrategySkillCount())
        if (strategy != StrategyType::general && skills >= 2)
            strategies.push_back(strategy);
    return strategies;
}

void CommonHelper::getPlayerMainStrategyCompleteRate(StrategyType& strategy, float& rate)
{
    // These stand when no strategy has three skills.
    strategy = StrategyType::general;
    rate = 0;
    const int slots = GameModeFeatureMgr::getBagSlotCount();
    for (const auto& [held, skills] : getPlayerStrategySkillCount()) {
        const int existing = int(ResConfigSer::getInstance()->getSkillTypesWithStragety(held).size());
        // A bag filled with one strategy is complete however many more skills exist. Otherwise 4
        // skills of a strategy that has 10 give 4 / 8, which is 0.5. The lower bound of 1 prevents
        // a division by zero.
        const float completion =
            skills >= slots ? 1 : float(skills) / float(std::clamp(existing, 1, skillsOfCompleteStrategy));
        // On a tie the strategy that comes first in the map's order stays.
        if (skills < 3 || completion <= rate)
            continue;
        // The rate is reported even below one half, while the strategy is not. Since the rate only
        // rises, a strategy once named is replaced by whichever later one beats it, so the two
        // still belong together.
        rate = completion;
        if (completion >= 0.5f)
            strategy = held;
    }
}

SkillAttribute CommonHelper::getAttributeWithStrategyType(StrategyType strategy)
{
    using enum SkillAttribute;
    // Tries the elements against the forward mapping, so that the pairs are written down in one
    // place only.
    for (const SkillAttribute element : {ice, poison, fire, dark, thunder})
        if (getStrategyTypeWithAttribute(element) == strategy)
            return element;
    return none;
}

bool CommonHelper::isAttributeStrategy(StrategyType strategy)
{
    return getAttributeWithStrategyType(strategy) != SkillAttribute::none;
}

StrategyType CommonHelper::getStrategyTypeWithAttribute(SkillAttribute attribute)
{
    return ResConfigSer::getStrategyTypeWithAttribute(attribute);
}

int CommonHelper::getPlayerTotalCircleBallCount() { return sumRankNumbers(StrategyType::ring); }

int CommonHelper::getPlayerTotalAttBulletCount() { return sumRankNumbers(StrategyType::missile); }

// Five orbs give 0.25.
float CommonHelper::getCircleBallRatio() { return std::min(float(getPlayerTotalCircleBallCount()) / mostOrbs, 1.f); }
