/*
 * Defines the kinds of game and picks the one that is being played. The manager builds the modes
 * once, and getCurrentGameModeFeature chooses among them by the flags and the difficulty in
 * CommonData, so callers get the same object, with its room list, as long as the manager lives.
 * Modes with a room list share GameModeFeatureNormal, which asks the concrete mode for a config
 * and hands it to its GuankiaProgressManager; the daily challenge has no such list. Enemy
 * multiples come from NumericalHelper, and the easy, endless and test modes adjust them by the
 * online growth.
 */
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GuankiaProgress/GuankiaProgressManager.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzStringUtil.h"
#include <algorithm>
#include <span>

namespace {

constexpr const char* easyBossTitles[] = {"上尉", "中将", "元帅", "元帅", "元帅"};
constexpr const char* easyFloorTitles[] = {"低层", "中层", "高层"};
constexpr const char* hardBossTitles[] = {"上尉", "少将", "中将", "上将", "元帅"};
constexpr const char* hardFloorTitles[] = {"一层", "二层", "三层", "四层", "五层"};

// The index wraps around: in the easy mode, chapter index 4 takes floor title 4 % 3 = 1, the
// second.
std::string titleOf(std::span<const char* const> titles, int chapterIndex)
{
    return LanguageService::getText(titles[chapterIndex % titles.size()]);
}

// Each group says how many rooms of difficulty 1, 2 and 3 follow one another.
std::vector<int> difficultiesOf(std::initializer_list<std::array<int, 3>> groups)
{
    std::vector<int> difficulties;
    for (const std::array<int, 3>& rooms : groups)
        for (int difficulty = 1; difficulty <= 3; ++difficulty)
            difficulties.insert(difficulties.end(), rooms[difficulty - 1], difficulty);
    return difficulties;
}

PlayerBagInfo defaultBag()
{
    // The order is that of the slots: the four on the left are 0 to 3, those on the right 4 to 7.
    // The 8 must match the number of points.
    return {
        8, {{-368, 205}, {-132, 205}, {-368, -85}, {-132, -85}, {132, 205}, {368, 205}, {132, -85}, {368, -85}}, 1.4f};
}

// Two pentagons side by side.
std::vector<Vec2> createEndlessBagPoints()
{
    std::vector<Vec2> points;
    // The left one takes slots 0 to 4 and the right one 5 to 9, which makes the 10 slots of the
    // endless bag. The first point is (-250, 75) + (0, 185) = (-250, 260).
    for (const Vec2 center : {Vec2(-250, 75), Vec2(250, 75)})
        for (const Vec2 corner : {Vec2(0, 185), Vec2(-150, 0), Vec2(150, 0), Vec2(-100, -185), Vec2(100, -185)})
            points.push_back(center + corner);
    return points;
}

// A mode that lays out a list of rooms.
class GameModeFeatureNormal : public GameModeFeatureBase {
public:
    GuankiaProgressManager* getGuankiaProgressManager() const override { return m_rooms; }
    void createGuankiaProgressData(int turn, bool recover) override
    {
        m_rooms->createDataForNewGame(createConfig(turn), turn, recover);
    }

protected:
    GameModeFeatureNormal(Names names, std::vector<int> gradeScores, PlayerBagInfo bag, bool endless)
        : GameModeFeatureBase(names, std::move(gradeScores), std::move(bag)),
          m_rooms(make<GuankiaProgressManager>(endless))
    {
    }

private:
    virtual NormalGameGuankiaConfig createConfig(int turn) const = 0;

    Strong<GuankiaProgressManager> m_rooms;
};

class GameModeFeatureNormalEasy : public GameModeFeatureNormal {
public:
    GameModeFeatureNormalEasy()
        : GameModeFeatureNormal({"普通模式", "act_floor"}, {300, 600, 900, 1200, 1500}, defaultBag(), false)
    {
        // The online values are read once, when the mode is made; a later change by the publisher
        // does not reach this object.
        setEnemyHPAndHurtMultiple("enemy_hp_multiple", "enemy_hurt_multiple");
    }

    float getGuankiaEnemyHPMultiple(int, int room) const override
    {
        return adjustEnemyHPMultiple(NumericalHelper::getNormalEnemyHPMultiple(room));
    }
    float getEnemyHurtMultiple(int, int room) const override
    {
        return adjustEnemyHurtMultiple(NumericalHelper::getNormalEnemyHurtMultiple(room));
    }
    std::string getChapterBossTitles(int index) const override { return titleOf(easyBossTitles, index); }
    std::string getChapterFloorTitles(int index) const override { return titleOf(easyFloorTitles, index); }

private:
    NormalGameGuankiaConfig createConfig(int) const override
    {
        // The groups hold 15, 15 and 19 entries, 49 together, which equals 3 * 15 rooms, 3 special
        // ones and the queen. The bar and elite counts have one entry per chapter. A change to one
        // of these numbers breaks the match.
        return {.chapterCount = 3,
                .roomsPerChapter = 15,
                .specialRoomCount = 3,
                .barCounts = {2, 2, 2},
                .eliteCounts = {2, 3, 4},
                .difficulties = difficultiesOf({{5, 5, 5}, {2, 6, 7}, {0, 5, 14}}),
                .endsWithQueen = true};
    }
};

class GameModeFeatureNormalHard : public GameModeFeatureNormal {
public:
    // No online growth is read here, and the multiples are used as they come, in the first run
    // too.
    GameModeFeatureNormalHard()
        : GameModeFeatureNormal({"困难模式", "act_hard"}, {600, 1000, 1400, 1800, 2200}, defaultBag(), false)
    {
    }

    float getGuankiaEnemyHPMultiple(int, int room) const override
    {
        return NumericalHelper::getHardEnemyHPMultiple(room);
    }
    float getEnemyHurtMultiple(int, int room) const override { return NumericalHelper::getHardEnemyHurtMultiple(room); }
    std::string getChapterBossTitles(int index) const override { return titleOf(hardBossTitles, index); }
    std::string getChapterFloorTitles(int index) const override { return titleOf(hardFloorTitles, index); }

private:
    NormalGameGuankiaConfig createConfig(int) const override
    {
        // The same sum as in the easy mode: 4 * 13 + 17 = 69 entries for 5 * 13 rooms, 3 special
        // ones and the queen.
        return {.chapterCount = 5,
                .roomsPerChapter = 13,
                .specialRoomCount = 3,
                .barCounts = {2, 2, 2, 2, 2},
                .eliteCounts = {2, 2, 3, 3, 3},
                .difficulties = difficultiesOf({{5, 5, 3}, {2, 6, 5}, {0, 6, 7}, {0, 5, 8}, {0, 5, 12}}),
                .endsWithQueen = true};
    }
};

class GameModeFeatureNormalEndless : public GameModeFeatureNormal {
public:
    GameModeFeatureNormalEndless()
        : GameModeFeatureNormal({"无尽模式", "act_endless"}, {500, 1000, 1800, 2800, 4000},
                                {10, createEndlessBagPoints(), 1}, true)
    {
        setEnemyHPAndHurtMultiple("endless_enemy_hp_multiple", "endless_enemy_hurt_multiple");
    }

    float getGuankiaEnemyHPMultiple(int turn, int room) const override
    {
        return adjustEnemyHPMultiple(NumericalHelper::getEndlessEnemyHPMultiple(overAllLaps(turn, room)));
    }
    float getEnemyHurtMultiple(int turn, int room) const override
    {
        return adjustEnemyHurtMultiple(NumericalHelper::getEndlessEnemyHurtMultiple(overAllLaps(turn, room)));
    }
    std::string getChapterBossTitles(int) const override { return "BOSS"; }
    std::string getChapterFloorTitles(int index) const override
    {
        // A translation must keep the %d, as the chapter number is put in afterwards.
        return QzStringUtil::format(LanguageService::getText("第%d层").c_str(), index + 1);
    }
    bool isNegaArtiActive() const override { return true; }
    bool isGemstoneActive() const override { return true; }

private:
    int overAllLaps(int turn, int room) const
    {
        // The room index starts again with each lap, but the multiples have to go on from the last
        // one: with 15 rooms a lap, room 4 of lap 2 counts as 34. The length of the current list
        // stands for that of the earlier laps too.
        return getGuankiaProgressManager()->getTotalGuankiaCount() * turn + room;
    }

    NormalGameGuankiaConfig createConfig(int turn) const override
    {
        // The bars disappear from lap index 6 on. The elite rooms stay at 3 up to index 2, are 3 +
        // 2 / 2 = 4 at index 3, and reach their limit of 10 at index 15.
        NormalGameGuankiaConfig lap = {.chapterCount = 1,
                                       .roomsPerChapter = 15,
                                       .barCounts = {turn > 5 ? 0 : 2},
                                       .eliteCounts = {turn > 2 ? std::min(3 + (turn - 1) / 2, 10) : 3},
                                       .difficulties = difficultiesOf({{5, 5, 5}})};
        if (TestData::s_testEndlessLoop) {
            lap.roomsPerChapter = 2;
            lap.barCounts = lap.eliteCounts = {0};
        }
        LogUtil::log("无尽精英关数量:%d", lap.eliteCounts.front());
        return lap;
    }
};

// Its rooms come from DayChallengeGuankiaManager, and its skills are chosen on a page of their own.
class GameModeFeatureChallenge : public GameModeFeatureBase {
public:
    // There are no grade scores and no bag points here, so a caller must not index into either
    // list.
    GameModeFeatureChallenge() : GameModeFeatureBase({"挑战模式", "act_challenge_floor"}, {}, {9, {}, 1}) {}

    float getGuankiaEnemyHPMultiple(int, int room) const override
    {
        return NumericalHelper::getDayChallengeEnemyHPMultiple(room);
    }
    float getEnemyHurtMultiple(int, int room) const override
    {
        return NumericalHelper::getDayChallengeEnemyHurtMultiple(room);
    }
    GuankiaProgressManager* getGuankiaProgressManager() const override { return nullptr; }
    void createGuankiaProgressData(int, bool) override {}
    std::string getChapterBossTitles(int index) const override { return titleOf(hardBossTitles, index); }
    std::string getChapterFloorTitles(int index) const override { return titleOf(hardFloorTitles, index); }
};

// The easy mode, with its very room list, and with curses.
class GameModeFeatureTest : public GameModeFeatureNormalEasy {
public:
    // The copy takes over the growth factors and the pointer to the room list, so a list made
    // through either mode shows in both.
    explicit GameModeFeatureTest(const GameModeFeatureNormalEasy& easy) : GameModeFeatureNormalEasy(easy) {}

    bool isNegaArtiActive() const override { return true; }
};

} // namespace

struct GameModeFeatureMgr::Modes {
    GameModeFeatureNormalEasy easy;
    GameModeFeatureNormalHard hard;
    GameModeFeatureNormalEndless endless;
    GameModeFeatureChallenge challenge;
    // Members are made in the order of their declaration, and this one copies easy, so it must
    // stay below it.
    GameModeFeatureTest test{easy};
};

GameModeFeatureMgr::GameModeFeatureMgr() : m_modes(std::make_unique<Modes>()) {}

// Defined here because the unique_ptr needs the complete Modes to destroy it.
GameModeFeatureMgr::~GameModeFeatureMgr() = default;

GameModeFeatureBase* GameModeFeatureMgr::getCurrentGameModeFeature()
{
    Modes& modes = *service<GameModeFeatureMgr>()->m_modes;
    const CommonData* game = CommonData::getInstance();
    if (game->isChallengeGame())
        return &modes.challenge;
    if (game->isTestingGame())
        return &modes.test;
    if (!expect(game->isNormalGame()))
        return nullptr;
    if (game->getGameDifficulty() == GameDifficulty::easy)
        return &modes.easy;
    if (game->getGameDifficulty() == GameDifficulty::hard)
        return &modes.hard;
    // What is neither easy nor hard counts as endless.
    return &modes.endless;
}
