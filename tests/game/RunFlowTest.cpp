/*
 * Plays whole runs on a RunStage and checks the rooms, music and advertisements on the way, then
 * checks that a saved run comes back as it was. describeRun() turns the state of a run into one
 * line, so that two runs can be compared as text, and playRoom() changes that state at random
 * between saves. KilledRun kills a child process around its writes, while other tests damage
 * single integers of the stored records through setIntAt(). The managers are singletons shared by
 * the stage and the helpers, so a test starts or resumes a run before it looks at them.
 */
#include "Classes/Base/Widget/QzCommonButton.h"
#include "Classes/Common/RewardDiamondForInterstitialAD.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/DayChallengeGuankiaManager.h"
#include "Classes/Game/Main/GuankiaProgress/GuankiaProgressManager.h"
#include "Classes/Game/Main/MissionSystem/MissionSystem.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Main/PlayerRankManager.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Platform/ADTypes.h"
#include "Classes/Platform/AndroidIntermediary.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/GuankiaInfo.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Types/EnemyType.h"
#include "Classes/Test/TestRunData.h"
#include "Classes/Util/RandUtil.h"
#include "engine/core/Clock.h"
#include "engine/data/Store.h"
#include "tests/support/RunStage.h"
#include "tests/support/ScratchFolder.h"
#include <climits>
#include <csignal>
#include <cstring>
#include <gmock/gmock.h>
#include <sstream>
#include <sys/wait.h>
#include <unistd.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum GameDifficulty;

PlayerMission* missions() { return MissionSystem::getInstance()->getPlayerMission(); }
int savedValue(LocalDataType type) { return LocalDataSer::getInstance()->getValue(type); }

// Walks through a door, and expects the room that the list has behind it.
void walkByTheList(RunStage& test, int index)
{
    // Read before the walk, which replaces the doors in test.room. The last door belongs to the
    // last room of the entry, hence doors.count - 1 below.
    const GuankiaType door = test.room.getNextGuankiaTypes().back();
    test.walk();
    const GuankiaProgressData entry = test.root->getGuankiaProgressManager()->getGuankiaProgressData(index);
    ASSERT_EQ(test.room.index, index);
    ASSERT_EQ(test.room.type, door);
    ASSERT_EQ(test.room.id, entry.guankiaIds[entry.doors.count - 1]);
    ASSERT_EQ(test.room.mapId, entry.mapId);
}

TEST(RunFlow, ANormalRunLeadsFromTheLobbyToTheQueen)
{
    for (const auto& [difficulty, rooms, chapters] : {std::tuple(easy, 49, 3), {hard, 69, 5}}) {
        RunStage test;
        test.start(difficulty);
        EXPECT_TRUE(test.room.isLobby());
        EXPECT_FALSE(test.root->isBattleGaming());
        EXPECT_EQ(test.room.mapId, test.root->getGuankiaProgressManager()->getGuankiaProgressData(0).mapId);
        EXPECT_EQ(test.game->getRecoverGuankiaIndex(), -100);
        for (int index = 0; index < rooms; ++index) {
            // Asked before each walk, so the queen may appear only after the last one: in an easy
            // run at index 48, not at 47.
            ASSERT_FALSE(test.root->isQueenBossGuankia());
            ASSERT_NO_FATAL_FAILURE(walkByTheList(test, index));
        }
        EXPECT_TRUE(test.root->isQueenBossGuankia());
        EXPECT_TRUE(test.root->isBattleGaming());
        EXPECT_EQ(test.room.chapter, chapters);
        EXPECT_THAT(test.room.getNextGuankiaTypes(), ElementsAre(GuankiaType::normal));
        EXPECT_EQ(test.scenes, std::vector(rooms + 1, SceneType::game));
        test.root->passFinalGame();
        EXPECT_EQ(test.scenes.back(), SceneType::settlement);
    }
}

TEST(RunFlow, AnEndlessRunGoesFromLapToLapWithoutALobby)
{
    RunStage test;
    test.start(endless);
    // Twenty laps of 15 rooms. Room 15 is index 0 of the second list and has chapter 2, while the
    // turn index keeps counting. Items are feasible up to room 89, the last of the sixth lap.
    for (int passed = 0; passed < 20 * 15; ++passed) {
        ASSERT_NO_FATAL_FAILURE(walkByTheList(test, passed % 15));
        ASSERT_EQ(test.game->getTurnGuankiaIndex(), passed);
        ASSERT_EQ(test.room.chapter, passed / 15 + 1);
        ASSERT_EQ(CommonHelper::isItemFeasibleTurn(), passed < 6 * 15);
        ASSERT_EQ(CommonHelper::isEndlessTurnFirstGuankiaAndNotFirstTurn(), passed > 0 && passed % 15 == 0);
    }
    EXPECT_EQ(test.scenes.size(), 1u + 20 * 15);
    test.root->failGame();
    EXPECT_FALSE(test.root->isGaming());

    test.start(easy);
    EXPECT_EQ(test.game->getTurnGuankiaIndex(), 0);
}

TEST(RunFlow, ADailyChallengeIsBossesOnlyAndLeavesTheSavedRunAlone)
{
    RunStage test;
    test.start();
    // The first walk leaves the lobby for index 0, so four walks end at index 3, where the resumed
    // run must stand at the end.
    test.walk(4);
    test.player->addCoin(30);
    test.savedRun->recordGameProgress();

    DayChallengeGuankiaManager* rooms = test.root->getDayChallengeGuankiaManager();
    rooms->createNewDayChallengeGuankiaDatas();
    test.game->setGameType(GameType::dayChallenge);
    test.root->startGameForDayChallenge();
    EXPECT_EQ(test.player->getCoin(), 0);
    EXPECT_EQ(test.player->getLevel(), 9);
    EXPECT_EQ(test.room.mapId, rooms->getDayChallengeGuankiaData(0).mapId);
    for (int index = 0; index < rooms->getGuankiaCount(); ++index) {
        test.walk();
        EXPECT_TRUE(test.room.isBoss());
        EXPECT_EQ(test.room.id, rooms->getDayChallengeGuankiaData(index).guankiaId);
        // Saving during the challenge must not touch the record of the normal run, which still has
        // its 30 coins afterwards.
        test.savedRun->recordGameProgress();
    }
    EXPECT_TRUE(test.root->isQueenBossGuankia());

    ASSERT_TRUE(test.resume());
    EXPECT_EQ(test.room.index, 3);
    EXPECT_EQ(test.player->getCoin(), 30);
}

TEST(RunFlow, ATestGamePlaysWhatTheDeveloperChose)
{
    RunStage test;
    test.root->getTestSkillData()->setSkills({{SkillType::fireOrb, 2}});
    test.root->getTestArtifactData()->setArtifactTypes({ArtifactType::dice1});
    test.start();
    // The chosen skills are already set here, but a normal run must ignore them.
    EXPECT_THAT(test.player->getBagSkillTypes(), IsEmpty());

    test.game->setGameType(GameType::test);
    test.root->startGameForTest();
    EXPECT_THAT(test.player->getBagSkillTypesWithRank(2), ElementsAre(SkillType::fireOrb));
    EXPECT_THAT(test.root->getPlayerArtifactManager()->getHoldingArtifactTypes(), ElementsAre(ArtifactType::dice1));
    test.walk(2);
    EXPECT_EQ(test.room.id, 602);
    // Without chosen rooms the test game starts at 601. Four hundred more steps would lead past
    // 900, so this shows that it stays at the last room.
    test.walk(400);
    EXPECT_EQ(test.room.id, 900);

    // A chosen list starts again after its end: the steps lead to 3, 550 and 3.
    test.root->getTestGuankiaData()->setGuankiaIDs({3, 550});
    test.root->startGameForTest();
    test.walk(2);
    EXPECT_TRUE(test.room.isBoss());
    test.walk();
    EXPECT_EQ(test.room.id, 3);
}

TEST(RunFlow, TheGuideEndsWithTheFifthRoom)
{
    RunStage test;
    test.beNovice(true);
    test.start();
    test.walk(5);
    EXPECT_TRUE(savedValue(LocalDataType::firstRoomGuide));
    test.walk();
    EXPECT_FALSE(savedValue(LocalDataType::firstRoomGuide));
    test.savedRun->recordGameProgress();
    EXPECT_FALSE(store::getBytes("GameProgressDataKey_1_0")) << "the first run is not saved";
}

TEST(RunFlow, EachRoomHasItsMusic)
{
    RunStage test;
    using enum GuankiaType;
    // Map 100 shares the music of map 7, bosses from chapter 4 on have the endless one, and room
    // 550 is the queen's even though its chapter is 3.
    const std::pair<PlayerGuankiaData, MusicType> cases[] = {
        {{}, MusicType::lobby},
        {{.type = normal, .mapId = 3}, MusicType::normal3},
        {{.type = normal, .mapId = 100}, MusicType::normal7},
        {{.type = elite}, MusicType::elite},
        {{.type = bar}, MusicType::bar},
        {{.type = boss, .chapter = 3}, MusicType::boss3},
        {{.type = boss, .chapter = 4}, MusicType::endlessBoss},
        {{.type = boss, .id = 550, .chapter = 3}, MusicType::queenBoss},
    };
    for (const auto& [room, music] : cases) {
        test.room = room;
        test.root->playMusic();
        test.wait(2.5f);
        // Stopping returns the music that was playing, so the next case begins in silence and
        // cannot pass on a leftover.
        EXPECT_EQ(BGMController::getInstance()->manualStopBGM(), music);
    }
}

TEST(RunFlow, WhenAnInterstitialIsDue)
{
    RunStage test;
    test.setOnline({});
    const auto roomsWithOne = [&test](GameDifficulty difficulty, int rooms) {
        std::vector<int> indices;
        test.start(difficulty);
        while (rooms-- > 0) {
            // Goes straight to the next room, because walk() would stop at an advertisement that
            // is due, as the next test shows.
            test.root->gotoNextGuankia(test.room.nextTypes[0]);
            if (willShowInterstitialAD(ADIntlPositionType::Room))
                indices.push_back(test.game->getTurnGuankiaIndex());
        }
        return indices;
    };
    // The gaps alternate between 8 and 7 rooms. An endless run has one at the end of each lap
    // instead, at 14 and 29.
    EXPECT_THAT(roomsWithOne(easy, 48), ElementsAre(6, 14, 21, 29, 36, 44));
    EXPECT_THAT(roomsWithOne(endless, 30), ElementsAre(14, 29));
    test.game->setGameType(GameType::dayChallenge);
    EXPECT_FALSE(willShowInterstitialAD(ADIntlPositionType::Boss));
    LocalDataSer::getInstance()->setValue("dLDKeyRemoveAD", 1);
    EXPECT_THAT(roomsWithOne(easy, 48), IsEmpty());
    // Taken back so that the last empty result comes from the novice state and not from the
    // removed advertisements.
    LocalDataSer::getInstance()->setValue("dLDKeyRemoveAD", 0);
    test.beNovice(false);
    EXPECT_THAT(roomsWithOne(easy, 48), IsEmpty());
}

TEST(RunFlow, AnInterstitialThatReportsTwiceMovesTheRunOnOnce)
{
    for (const bool shown : {false, true}) {
        RunStage test;
        test.start();
        // Seven walks end at index 6, the first place where one is due. The stage goes online only
        // afterwards, so that nothing holds up the way there.
        test.walk(7);
        test.setOnline({});
        test.walk();
        EXPECT_EQ(test.room.index, 6) << "the advertisement comes first";
        // Both reports arrive before the stage runs on. If the second one counted, the run would
        // end at index 8 instead of 7.
        for (int report = 0; report < 2; ++report)
            (shown ? Java_com_tolvane_helper_PlatformHelper_interstitialADFinished
                   : Java_com_tolvane_helper_PlatformHelper_interstitialADFailed)(nullptr, nullptr);
        test.wait(1);
        const auto gifts = findAll<RewardDiamondForInterstitialAD>(test.scene());
        ASSERT_EQ(gifts.size(), shown ? 1u : 0u);
        if (shown) {
            // After a shown advertisement the gift holds the run until its button is clicked;
            // after a failed one the run moves on by itself.
            EXPECT_EQ(test.room.index, 6);
            findAll<QzCommonButton>(gifts[0]).at(0)->onClick();
            test.wait(1);
        }
        EXPECT_EQ(test.room.index, 7);
    }
}

// All that a resumed run must have back.
std::string describeRun(RunStage& test)
{
    std::ostringstream text;
    const PlayerGuankiaData& room = test.room;
    // The text must stay on one line and fit the reader's 8192 bytes, since the killed child sends
    // it through a pipe. KilledRun compares nothing else, so a saved value that is not written
    // here goes unchecked there.
    text << "room " << test.game->getTurnGuankiaIndex() << ' ' << room.id << ' ' << int(room.type) << ' ' << room.mapId
         << ' ' << room.chapter << " hp " << _getCurrentHPCount() << '/' << _getBaseHPCount() << " coins "
         << test.player->getCoin() << '/' << test.statistics.getTotalCoinCollectCount() << " rank "
         << PlayerRankManager::getInstance()->getCurrentRank() << " curses "
         << NegativeArtifactSystem::getInstance()->getHoldingRankTotal() << " doors";
    for (const GuankiaType door : room.getNextGuankiaTypes())
        text << ' ' << int(door);
    text << " bag";
    for (const HoldingSkillInfo* skill : test.player->getHoldingSkillInfos())
        text << ' ' << int(skill->type) << '*' << skill->rank << (skill->inBag ? '@' : '#') << skill->slot;
    text << " artifacts";
    for (const ArtifactType artifact : test.root->getPlayerArtifactManager()->getHoldingArtifactTypes())
        text << ' ' << int(artifact);
    text << " missions";
    for (const int mission : missions()->getMissionIndexList())
        text << ' ' << mission;
    text << " list";
    const GuankiaProgressManager& list = *test.root->getGuankiaProgressManager();
    for (int index = 0; index < list.getTotalGuankiaCount(); ++index)
        text << ' ' << list.getGuankiaProgressData(index).guankiaIds[0] << '/'
             << list.getGuankiaProgressData(index).guankiaIds[1];
    return text.str();
}

// Enters the next room and changes all that is saved.
void playRoom(RunStage& test)
{
    test.walk();
    test.player->addHPCountValue(10, false);
    test.statistics.addBarBaseHpUpValue(10);
    _setCurrentHPCount(RandUtil::randInt(1, 400));
    test.player->addCoin(RandUtil::randInt(1, 20));
    // A full bag first loses one of its slots 0 to 7, so that the insertion below finds a place.
    if (!test.player->hasEmptyPos(true))
        test.player->removeSkill(test.player->getSkillInfo(true, RandUtil::randInt(0, 7)));
    test.player->insertSkill(SkillType(RandUtil::randInt(0, 50)), RandUtil::randInt(1, 3));
    test.root->getPlayerArtifactManager()->activeArtifact(ArtifactType(RandUtil::randInt(9, 53)), false, true);
    if (test.game->getTurnGuankiaIndex() < 3)
        missions()->pushMission(RandUtil::randInt(0, 13));
    if (test.game->isEndlessMode())
        NegativeArtifactSystem::getInstance()->addRandNegaArtifact(20);
    PlayerRankManager::getInstance()->addBead(2);
}

// Cannot be mistaken for a run, whose description begins with "room". The parent uses the same
// text when nothing can be resumed.
constexpr const char* noRun = "no run";

// Plays run after run until it is killed. Before each write it tells what will be stored, and after it says "done".
[[noreturn]] void playUntilKilled(const std::string& storeFile, GameDifficulty difficulty, unsigned seed, int report)
{
    alarm(60); // in case the parent has gone
    RunStage test({.storeFile = storeFile});
    RandUtil::seed(seed);
    bool running = test.resume(difficulty);
    for (;;) {
        if (!running || test.game->getTurnGuankiaIndex() >= 40 || RandUtil::randInt(0, 30) == 0) {
            // Starting a new run discards the stored one, so from here until "done" the parent may
            // find either the old run or none.
            dprintf(report, "%s\n", noRun);
            test.start(difficulty);
            dprintf(report, "done\n");
            running = true;
        }
        playRoom(test);
        // Sent before the write, so that the parent knows the new state even if the kill comes in
        // the middle of it. dprintf has no buffer of its own that could be lost with the process.
        dprintf(report, "%s\n", describeRun(test).c_str());
        test.savedRun->recordGameProgress();
        dprintf(report, "done\n");
    }
}

class KilledRun : public testing::TestWithParam<GameDifficulty> {};

TEST_P(KilledRun, ComesBackWholeOrNotAtAll)
{
    const ScratchFolder folder;
    // The file outlives the single rounds: every child resumes what the one before it left behind.
    const std::string storeFile = folder.path("save.db");
    std::string stored = noRun;
    int resumes = 0;
    for (unsigned kill = 1; kill <= 20; ++kill) {
        int ends[2];
        ASSERT_EQ(pipe(ends), 0);
        const pid_t child = fork();
        ASSERT_GE(child, 0);
        if (child == 0)
            playUntilKilled(storeFile, GetParam(), kill, ends[1]);
        // As long as the parent held a writing end, fgets would never see the end of the pipe and
        // the loop below would hang.
        close(ends[1]);

        FILE* reports = fdopen(ends[0], "r");
        // Until the child announces a write, only the old state may be found.
        std::string beingStored = stored;
        char line[8192];
        for (unsigned lines = 1; std::fgets(line, sizeof line, reports); ++lines) {
            line[std::strcspn(line, "\n")] = 0;
            if (line == std::string_view("done"))
                stored = beingStored;
            else
                beingStored = line;
            if (lines == 1 + kill * 7 % 40) {
                // Between 0 and 299 microseconds, to hit different moments of the write: 37 for
                // kill 1, 33 for kill 9.
                usleep(kill * 37 % 300);
                ::kill(child, SIGKILL);
            }
        }
        std::fclose(reports);
        int status = 0;
        waitpid(child, &status, 0);
        // A child that crashed or was ended by its alarm would otherwise pass for a killed one.
        // Waiting also makes sure that it has let go of the file before the parent opens it.
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL);

        RunStage test({.storeFile = storeFile});
        const bool resumed = test.resume(GetParam());
        const std::string found = resumed ? describeRun(test) : noRun;
        ASSERT_THAT(found, testing::AnyOf(stored, beingStored)) << "kill " << kill;
        // The kill may fall between the finished write and its "done", so what was found, not what
        // was reported, is the base of the next round.
        stored = found;
        resumes += resumed;
    }
    // Finding no run is accepted in a single round, so a store that lost everything would pass
    // without this.
    EXPECT_GT(resumes, 8);
}

INSTANTIATE_TEST_SUITE_P(SavedRun, KilledRun, testing::Values(easy, endless));

void saveAfterRooms(RunStage& test, GameDifficulty difficulty, int rooms)
{
    test.start(difficulty);
    while (rooms-- > 0)
        playRoom(test);
    test.savedRun->recordGameProgress();
}

TEST(SavedRun, ANewLapReplacesTheStoredListOnlyTogetherWithTheRun)
{
    RunStage test;
    // Fifteen rooms end with the last of the first lap. The next room needs a new list, but as
    // long as the run is not recorded, resuming must give the old room together with the old list.
    saveAfterRooms(test, endless, 15);
    const std::string afterTheBoss = describeRun(test);
    playRoom(test);
    ASSERT_TRUE(test.resume(endless));
    EXPECT_EQ(describeRun(test), afterTheBoss);

    playRoom(test);
    test.savedRun->recordGameProgress();
    const std::string inTheSecondLap = describeRun(test);
    ASSERT_TRUE(test.resume(endless));
    EXPECT_EQ(describeRun(test), inTheSecondLap);
    EXPECT_EQ(test.game->getTurnGuankiaIndex(), 15);
}

int intAt(const char* key, std::size_t offset)
{
    // Lowest byte first: 0x57, 0x02, 0, 0 is 599. A missing record or an offset beyond its end
    // throws, which fails the test.
    const std::vector<std::uint8_t> bytes = store::getBytes(key).value();
    return bytes.at(offset) | bytes.at(offset + 1) << 8 | bytes.at(offset + 2) << 16 | bytes.at(offset + 3) << 24;
}

void setIntAt(const char* key, std::size_t offset, int value)
{
    std::vector<std::uint8_t> bytes = store::getBytes(key).value();
    for (int byte = 0; byte < 4; ++byte)
        bytes.at(offset + byte) = std::uint8_t(value >> 8 * byte);
    store::setBytes(key, bytes);
}

// The last digit is the difficulty: 0 for easy, 2 for endless.
constexpr const char* runKey = "GameProgressDataKey_1_0";
constexpr const char* listKey = "GuankiaProgressManagerkey_1_0";

TEST(SavedRun, TheRecordsKeepTheirLayout)
{
    RunStage test;
    test.start(endless);
    test.walk(15 + 3);
    test.player->addCoin(77);
    test.player->pushSkill(false, SkillType::iceOrb, 2, 5);
    test.player->pushSkill(true, SkillType::ricochet, 3, 4);
    // More than the record can hold. It keeps the first 99 artifacts, the last of them 10 + 98 %
    // 40 = 28 at offset 1240, and the first 20 missions.
    for (int i = 0; i < 120; ++i) {
        test.root->getPlayerArtifactManager()->activeArtifact(ArtifactType(10 + i % 40), true, false); // pays no coins
        missions()->pushMission(i % 7 + 1);
    }
    test.player->subCurrentHP(50);
    PlayerRankManager::getInstance()->addBead(4);
    PlayerDataRe::getInstance()->setBasePDTypeValue(PDTypeReliveTimes, 1);
    test.statistics.setNiluAttackingAdditionPrice(1);
    test.statistics.setReliveTimes(6);
    test.savedRun->recordGameProgress();

    // In the run record a skill takes 16 bytes from offset 44 on: type, rank, slot and whether it
    // is in the bag. Fifty of them reach up to their count at 844. Artifacts follow from 848 with
    // their count at 1248, missions from 1252 with theirs at 1332. The list is a count and 85
    // entries of 24 bytes, 2044 in all; an entry has its doors at 0, its type at 4, its first room
    // at 12 and its map at 20. Stored runs depend on these places.
    const struct {
        const char* key;
        std::size_t size;
        std::vector<std::pair<int, int>> values; // by offset
    } records[] = {
        {"GameProgressDataKey_1_2",
         1352,
         {{0, 2},    {8, test.room.id}, {16, 2},   {32, 77},   {36, 10},  {40, _getBaseHPCount() - 50},
          {44, 22},  {48, 3},           {52, 4},   {56, 1},    {60, 10},  {72, 0},
          {76, 0},   {844, 2},          {848, 10}, {1240, 28}, {1244, 0}, {1248, 99},
          {1252, 1}, {1332, 20},        {1336, 3}, {1340, 2},  {1344, 1}, {1348, 1}}},
        {"GameStatisticsKey_1_2", 80, {{0, 0}, {24, 77}, {40, 1}, {52, 0x3f800000}, {64, 6}}},
        {"GuankiaProgressManagerkey_1_2",
         2044,
         {{0, 15}, {4 + 13 * 24, 1}, {8 + 13 * 24, 3}, {16 + 13 * 24, 599}, {24, test.room.mapId}, {4 + 15 * 24, 0}}},
        {"EndLessModeMapBossData_1_2", 68, {{4, test.room.mapId}}},
    };
    for (const auto& record : records) {
        ASSERT_EQ(store::getBytes(record.key).value().size(), record.size) << record.key;
        for (const auto& [offset, value] : record.values)
            EXPECT_EQ(intAt(record.key, offset), value) << record.key << " at " << offset;
    }
    EXPECT_EQ(store::getText("GameProgressDataExistedKey_8_2"), "1");

    ASSERT_TRUE(test.resume(endless));
    EXPECT_EQ(test.player->getSkillInfo(true, 4)->type, SkillType::ricochet);
    EXPECT_FALSE(test.player->getSkillInfo(false, 5)) << "the side list has no slots";
    EXPECT_EQ(PlayerDataRe::getInstance()->getBasePDTypeValue(PDTypeReliveTimes), 1);
}

TEST(SavedRun, ItCanBeResumedThreeTimes)
{
    RunStage test;
    saveAfterRooms(test, easy, 8);
    EXPECT_FALSE(test.resume(endless));
    // The times are counted by the call below and not by resume() alone. After the third the
    // record still exists but is no longer offered, and only a new start removes it.
    for (int time = 0; time < 3; ++time) {
        ASSERT_TRUE(test.resume());
        test.savedRun->addActiveExistedGameProgressDataTime();
    }
    EXPECT_TRUE(test.game->getRecoverGuankia());
    test.walk();
    // The mark of a recovered room goes with the first step, while the index it was recovered at
    // stays.
    EXPECT_FALSE(test.game->getRecoverGuankia());
    EXPECT_EQ(test.game->getRecoverGuankiaIndex(), 7);

    EXPECT_FALSE(test.savedRun->enableUseGameProgressData());
    EXPECT_TRUE(test.savedRun->hasGameProgressDataAndDisableRecord());
    test.start();
    EXPECT_FALSE(test.savedRun->hasGameProgressDataAndDisableRecord());
    EXPECT_EQ(test.savedRun->getActiveExistedGameProgressDataTime(), 0);
}

TEST(SavedRun, AnUnusableOneGivesANewRun)
{
    // Entry 20 lies well ahead of the saved room, index 4, so the whole list has to be checked and
    // not just the present entry. It must be constexpr, as the lambdas capture nothing.
    constexpr int laterRoom = 4 + 20 * 24; // its place in the list
    // The limits are hit exactly where they are known: an easy list has indices 0 to 48, so 49 is
    // the first beyond it, and a list has space for 85 entries, so 86 is one too many.
    const std::pair<const char*, void (*)()> damages[] = {
        {"short record", [] { store::setText(runKey, "short"); }},
        {"no HP", [] { setIntAt(runKey, 40, 0); }},
        {"room beyond the list", [] { setIntAt(runKey, 0, 49); }},
        {"no list", [] { store::setText(listKey, ""); }},
        {"empty list", [] { setIntAt(listKey, 0, 0); }},
        {"overlong list", [] { setIntAt(listKey, 0, 86); }},
        {"unknown type", [] { setIntAt(runKey, 4, 5); }},
        {"negative type", [] { setIntAt(runKey, 4, -1); }},
        {"unknown room", [] { setIntAt(runKey, 8, 99'999); }},
        {"unknown map", [] { setIntAt(runKey, 12, INT_MAX); }},
        {"later room without a door", [] { setIntAt(listKey, laterRoom, 0); }},
        {"later room of an unknown type", [] { setIntAt(listKey, laterRoom + 4, 77); }},
        {"unknown later room", [] { setIntAt(listKey, laterRoom + 12, 99'999); }},
        {"unknown later map", [] { setIntAt(listKey, laterRoom + 20, 8); }},
    };
    RunStage test;
    for (const auto& [name, damage] : damages) {
        SCOPED_TRACE(name);
        saveAfterRooms(test, easy, 5);
        damage();
        // resume() is true here as well, so the lobby, the full HP and the empty lists below are
        // what tell a new run from the damaged one.
        ASSERT_TRUE(test.resume());
        EXPECT_TRUE(test.room.isLobby());
        EXPECT_FALSE(test.game->getRecoverGuankia());
        EXPECT_TRUE(test.player->isFullHP());
        EXPECT_EQ(test.player->getLevel(), 8);
        EXPECT_THAT(test.player->getBagSkillTypes(), IsEmpty());
        EXPECT_THAT(missions()->getMissionIndexList(), IsEmpty());
        EXPECT_EQ(test.root->getGuankiaProgressManager()->getTotalGuankiaCount(), 49);
        EXPECT_FALSE(test.savedRun->enableUseGameProgressData());
    }
}

TEST(SavedRun, WildCountsAreClampedAndWhatTheTablesLackIsDropped)
{
    RunStage test;
    saveAfterRooms(test, easy, 5);
    // Unknown types are dropped and a rank is cut to 3. Five rooms gave five skills, five
    // artifacts and three missions, so one less of each remains. The second skill is now the first
    // in the bag.
    setIntAt(runKey, 44, 999);   // the first skill
    setIntAt(runKey, 64, 999);   // the rank of the second
    setIntAt(runKey, 848, 999);  // artifact
    setIntAt(runKey, 1252, 999); // mission
    ASSERT_TRUE(test.resume());
    EXPECT_EQ(test.player->getBagSkillTypes().size(), 4u);
    EXPECT_EQ(test.player->getSkillInfos(true)[0]->rank, 3);
    EXPECT_EQ(test.root->getPlayerArtifactManager()->getHoldingArtifactTypes().size(), 4u);
    EXPECT_EQ(missions()->getMissionIndexList().size(), 2u);

    setIntAt(runKey, 20, -1);                // doors
    setIntAt(runKey, 32, -50);               // coins
    setIntAt(runKey, 52, 1'000'000);         // the first skill's slot
    // Two skills cannot share a slot, so the third goes, and the first is unusable already. That
    // leaves 3 of the 5, however large the stored count is.
    setIntAt(runKey, 84, intAt(runKey, 68)); // the third's is that of the second
    for (const int count : {1'000'000, -1}) {
        for (const int offset : {36, 844, 1248, 1332})
            setIntAt(runKey, offset, count);
        for (const int offset : {16, 1336, 1340, 1344, 1348}) // chapter, beads, their target, rank, revives
            setIntAt(runKey, offset, count > 0 ? INT_MAX : INT_MIN);
        ASSERT_TRUE(test.resume());
        const GameProgressData& record = test.savedRun->getGameProgressData();
        const std::vector<std::size_t> counts = {test.room.getNextGuankiaTypes().size(), std::size_t(record.level),
                                                 record.skills.size(), record.artifacts.size(), record.missions.size()};
        EXPECT_EQ(counts,
                  (count > 0 ? std::vector<std::size_t>{1, 8, 3, 99, 20} : std::vector<std::size_t>{1, 0, 0, 0, 0}));
        EXPECT_EQ(record.coins, 0);
        // Counters are held within limits at both ends. The lower one is 1 for the chapter and the
        // bead target, and 0 for the others.
        EXPECT_EQ((std::vector{record.chapter, record.beads, record.targetBeads, record.rank, record.revivesLeft}),
                  (count > 0 ? std::vector{10'000, 5, 5, 1'000'000, 99} : std::vector{1, 0, 1, 0, 0}));
    }

    setIntAt(runKey, 24, 77); // a door that leads nowhere
    test.resume();
    EXPECT_TRUE(test.room.isLobby());
}

TEST(SavedRun, ALapWhoseStoredMapDoesNotExistGetsOneThatDoes)
{
    RunStage test;
    saveAfterRooms(test, endless, 15);
    // Offset 4 is the map of the second lap, which the walk below enters. Map 99 does not exist,
    // so another one has to be taken.
    setIntAt("EndLessModeMapBossData_1_2", 4, 99);
    ASSERT_TRUE(test.resume(endless));
    test.walk();
    EXPECT_EQ(test.statistics.getGameTurn(), 1);
    EXPECT_EQ(test.room.mapId, 2);
}

TEST(Statistics, BattleTimeNeverRunsBackwards)
{
    RunStage test;
    test.start();
    test.statistics.onGuankiaBattleStart();
    test.statistics.addKillEnemyTime(EnemyType::elite);
    test.statistics.addKillEnemyTime(EnemyType::boss);
    // Only whole seconds are counted, so this battle adds 12. The next one ends an hour before it
    // began and must add nothing, neither a negative time nor a wrapped one.
    wallclock::advance(12.7);
    test.statistics.onPassGuankia();
    EXPECT_EQ(test.statistics.getGuankiaKillEliteEnemyCount(), 1);

    test.statistics.onGuankiaBattleStart();
    // With lost HP the second room is passed but is not counted as passed with full HP. Its elite
    // count starts again at 0, and the boss killed earlier never was part of it.
    test.player->subCurrentHP(1);
    wallclock::followFrames(wallclock::milliseconds() - 3'600'000);
    test.statistics.onPassGuankia();
    EXPECT_EQ(test.statistics.getTotalBattleTime(), 12);
    EXPECT_EQ(test.statistics.getPassGuankiaCount(), 2);
    EXPECT_EQ(test.statistics.getFullHPPassGuankiaCount(), 1);
    EXPECT_EQ(test.statistics.getGuankiaKillEliteEnemyCount(), 0);
}

} // namespace
