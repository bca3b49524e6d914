/*
 * Starts the whole game on a simulated machine and follows it from the launch page over the
 * loading bar to the home page, then checks save conversion, scoring and unpaid diamonds by
 * calling their code directly. The simulated machine records Java calls, sounds and network
 * requests, and a test can supply the answers. Progress lives in the store and in singletons such
 * as CommonData and GameRoot, so a stage has to exist before either is touched. Stages opened one
 * after another on the same store file stand for separate launches of one installation.
 */
#include "Classes/Base/BaseLabel.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Loading/LoadingBar.h"
#include "Classes/Main/AdjustLocalDataForOldVersion.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Main/DiamondCompensation.h"
#include "Classes/Main/GameConfig.h"
#include "Classes/Main/SceneManager.h"
#include "Classes/Main/SceneResLoader.h"
#include "Classes/Main/SettleScoreHelper.h"
#include "Classes/Main/VersionCheckHelper.h"
#include "Classes/Service/EnterBGFuncMgr.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Service/Types/ArtifactType.h"
#include "engine/app/Application.h"
#include "engine/app/Host.h"
#include "engine/app/Loop.h"
#include "engine/data/Store.h"
#include "engine/node/Events.h"
#include "engine/picture/Picture.h"
#include "engine/test/SilentMachine.h"
#include "tests/support/Edition.h"
#include "tests/support/RunStage.h"
#include "tests/support/ScratchFolder.h"
#include "tests/support/UiStage.h"
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

LocalDataSer& saved() { return *LocalDataSer::getInstance(); }
SceneType sceneType() { return SceneManager::getInstance()->getSceneType(); }

// Walks up from rank 1 to the first rank that gives an artifact. The loop has no other end, so the
// rank table must contain such a rank.
ArtifactType firstRewardArtifact()
{
    int rank = 1;
    while (ResConfigSer::getInstance()->getExpRankConfig(rank)->rewardType != ExpRankRewardType::artifact)
        ++rank;
    return ResConfigSer::getInstance()->getExpRankConfig(rank)->rewardArtifactType;
}

TEST(Startup, TheBarCountsEveryStepAndTheHomePageComesWithMusicAndACleanLog)
{
    UiStage test;
    // Answering true reports each Java call as handled, so the start is not held up by the
    // platform side.
    test.silent().java.onCall = [] { return true; };
    test.launch();
    test.wait(0.95f);
    EXPECT_TRUE(findAll<LoadingBar>(test.scene()).empty()) << "still the launch page";

    std::vector<std::string> shown;
    int frames = 0;
    // The loop has an upper limit of ten seconds, so a start that hangs fails the expectations
    // instead of running for ever.
    for (; sceneType() == SceneType::loading && frames < 600; ++frames) {
        test.frames(1);
        for (LoadingBar* bar : findAll<LoadingBar>(test.scene()))
            if (const std::string& text = findAll<Label>(bar)[0]->getText(); shown.empty() || shown.back() != text)
                shown.push_back(text);
    }
    // Eleven steps, each shown as a percentage rounded down: 1 of 11 is 9, 8 of 11 is 72 and 10 of
    // 11 is 90.
    EXPECT_THAT(shown, ElementsAre("0%", "9%", "18%", "27%", "36%", "45%", "54%", "63%", "72%", "81%", "90%", "100%"));
    // The expected sum is 1.55 seconds, and the tolerance of 0.07 is about four frames. The 0.95
    // covers the time spent before the counting began.
    EXPECT_NEAR(0.95 + frames / 60.0, 1 + 0.1 + 10 * 0.025 + 0.2, 0.07);

    test.wait(0.4f);
    EXPECT_EQ(test.countSounds("bgm_home.mp3"), 0) << "the scene is still fading in";
    test.wait(0.3f);
    EXPECT_EQ(test.countSounds("bgm_home.mp3"), 1);

    std::vector<std::string> milestones;
    // The filter takes every method beginning with "init", so an additional or repeated
    // initialisation would also break the exact order below.
    for (const SilentJava::Call& call : test.silent().java.calls)
        if (call.method == "requestPermission" || call.method.starts_with("init") || call.method == "onFirstPageEnter")
            milestones.push_back(call.method);
    EXPECT_THAT(milestones, ElementsAre("requestPermission", "initPlatform", "initOnLoadComplete", "onFirstPageEnter"));
    EXPECT_EQ(test.log(), "");
}

TEST(Startup, TheDesignAreaTakesTheScreensProportions)
{
    const struct {
        Size window;
        Size design;
        bool pad;
    } cases[] = {
        {{1080, 1920}, {1242, 2208}, false},    {{1080, 2400}, {1242, 2760}, false},
        {{565, 1000}, {1247.52f, 2208}, false}, {{575, 1000}, {1269.6f, 2208}, true},
        {{1536, 2048}, {1656, 2208}, true},
    };
    for (const auto& [window, design, pad] : cases) {
        GameStage test({.window = window});
        test.launch();
        EXPECT_PRED2(isNear, Vec2(stage::size()), Vec2(design));
        // The viewport fills the whole window, so no bars are left at the edges.
        EXPECT_EQ(host::viewport().size, window);
        EXPECT_EQ(AppRoot::getInstance()->getPadType(), pad) << window.width;
    }
}

TEST(Startup, TheFirstLaunchLocksTheRanksArtifactsEvenIfItIsCutShortAndLaterOnesLeaveThem)
{
    const ScratchFolder folder;
    // The stages share one store file. Each sits in its own block so that it is gone before the
    // next one opens the file.
    const GameStage::Options options = {.storeFile = folder.path("save.db")};
    int tag = 0;
    {
        GameStage killedOnTheLaunchPage(options);
        killedOnTheLaunchPage.launch();
        // The test group is drawn and saved before loading begins, so even a launch that is cut
        // short fixes it for good.
        tag = saved().getValue(LocalDataType::abTestTag);
        EXPECT_THAT(tag, testing::AnyOf(1, 2));
    }
    {
        GameStage test(options);
        test.launchToHome();
        // The interrupted launch must not pass for a completed first one: the reward artifact has
        // to be locked now. It is then unlocked as a player would do, to see whether later
        // launches leave it alone.
        EXPECT_FALSE(saved().isArtifactUnlocked(firstRewardArtifact()));
        saved().setArtifactUnlocked(firstRewardArtifact(), true);
        // One point beyond the total of rank 10, so the rank is certainly reached and only the
        // first run still stands in the way of endless mode.
        saved().setValue(LocalDataType::experience, ResConfigSer::getInstance()->getExpRankConfig(10)->totalScore + 1);
    }
    {
        GameStage test(options);
        test.launchToHome();
        EXPECT_EQ(saved().getValue(LocalDataType::endlessUnlocked), 0) << "the first run is still to be won";
        saved().setValue(LocalDataType::firstRun, 0);
    }
    GameStage test(options);
    test.launchToHome();
    EXPECT_TRUE(saved().isArtifactUnlocked(firstRewardArtifact()));
    EXPECT_EQ(saved().getValue(LocalDataType::abTestTag), tag);
    EXPECT_EQ(saved().getValue(LocalDataType::endlessUnlocked), 1) << "rank 10 has earned it";
}

TEST(Startup, OtherEditionsShowTheHealthAdviceAndMissNoPicture)
{
    const Edition edition(GameDefineData::velmora);
    // The flag is static and would reach later tests. It is set back to true before the last
    // expectations, once the launch is over.
    GameDefineData::s_xmas = false;
    GameStage test;
    test.launch();
    test.wait(1.2f);
    EXPECT_TRUE(findLabel(test.scene(), "健康游戏忠告"));
    test.wait(2);
    GameDefineData::s_xmas = true;
    EXPECT_EQ(sceneType(), SceneType::home);
    // A picture that cannot be found is logged with its file name, so no ".png" may appear.
    EXPECT_THAT(test.log(), testing::Not(HasSubstr(".png")));
}

TEST(Startup, WhateverTheLevelServerAnswersTheGameStartsWithRooms)
{
    // The three answers are a page that is no level table, an empty body, and no answer at all,
    // which is status 0 with an error text.
    const std::pair<int, const char*> answers[] = {{200, "<html>Not found</html>"}, {200, ""}, {0, ""}};
    for (const auto& [status, body] : answers) {
        GameStage test({.settings = {{"dev.readLocalData", "0"}}});
        test.launch();
        test.wait(2);
        // The game stays on the loading page until the request is answered, so the ticket used
        // below is still open.
        EXPECT_EQ(sceneType(), SceneType::loading);
        ASSERT_EQ(test.silent().net.requests.size(), 1u);
        EXPECT_THAT(test.silent().net.requests[0].url, testing::EndsWith("/download?filename=guankias.xml"));

        host::answer(test.silent().net.requests[0].ticket, status, body, status ? "" : "timed out");
        test.frames(3);
        EXPECT_EQ(sceneType(), SceneType::home);
        // None of the answers contains a level, so these must come from a table the game already
        // has.
        EXPECT_GE(GuankiaInfoSer::getInstance()->getGuankiaCount(), 600);
    }
}

TEST(Startup, TheBackgroundStopsTheFramesAndEverybodyHearsOfIt)
{
    GameStage test;
    test.launch();
    test.frames(1);
    std::string heard;
    // Functions belong to the way into the background only, while events and notices are sent in
    // both directions.
    EnterBGFuncMgr::getInstance()->pushEnterBGFunc([&] { heard += "function "; });
    for (const char* name : {GameEvent::ENTER_BACKGROUND, GameEvent::ENTER_FORGROUND}) {
        test.scene()->listen(name, [&] { heard += "event "; });
        notices::observe(test.scene(), name, [&] { heard += "notice "; });
    }
    test.application().onBackground();
    EXPECT_FALSE(loop::isRunning());
    test.application().onForeground();
    EXPECT_TRUE(loop::isRunning());
    // The order is fixed: the function first, then the notice, then the scene's event. The return
    // to the foreground adds only the last two.
    EXPECT_EQ(heard, "function notice event notice event ");
}

TEST(SceneResources, TheLobbyAndEachMapStayOnlyAsLongAsTheyAreNeeded)
{
    RunStage test;
    test.start();
    test.writePicture("page.png", 4, 4);
    const char* atlases[] = {"home", "game_lobby", "game_map_1", "game_map_2"};
    // Each atlas holds one frame named after itself, all cut from the same small picture, so
    // finding the name shows that the atlas is loaded.
    for (const std::string atlas : atlases)
        test.writeFile(atlas + ".plist",
                       "<plist><dict><key>pages</key><array><string>page.png</string></array>"
                       "<key>frames</key><dict><key>" +
                           atlas +
                           "</key><dict>"
                           "<key>page</key><integer>0</integer><key>rect</key><string>0 0 4 4</string>"
                           "<key>size</key><string>4 4</string><key>offset</key><string>0 0</string>"
                           "</dict></dict></dict></plist>");
    const auto loaded = [&atlases] {
        std::vector<std::string> names;
        std::ranges::copy_if(atlases, std::back_inserter(names), pictures::find);
        return names;
    };
    SceneResLoader* loader = SceneResLoader::getInstance();
    // The map number has to be set first, because the loader takes the map to load from the
    // current room.
    const auto enterRoom = [loader](int mapId) {
        CommonData::getInstance()->getRoom().mapId = mapId;
        loader->loadAsset(SceneResType::game);
        loader->checkChangeMapRes();
    };

    enterRoom(1);
    EXPECT_THAT(loaded(), ElementsAre("game_lobby", "game_map_1"));
    test.walk();
    // With the walk on to another map, the lobby is released along with the first map's pictures.
    enterRoom(2);
    EXPECT_THAT(loaded(), ElementsAre("game_map_2"));
    loader->loadAsset(SceneResType::home);
    EXPECT_THAT(loaded(), ElementsAre("home"));
    // The map number is the same as before the visit to the home page, but its pictures were
    // released there. Comparing numbers alone would leave the room without them.
    enterRoom(2);
    EXPECT_THAT(loaded(), ElementsAre("game_lobby", "game_map_2"));
}

TEST(OldSaves, ExperienceKeepsItsRankAndIsConvertedOnce)
{
    // The first number is an old score, the second the rank it had earned: 200 reaches rank 1,
    // 6499 is still rank 9, and nothing goes beyond 10. A save with rank 0 keeps its score.
    const std::pair<int, int> ranks[] = {{0, 0}, {199, 0}, {200, 1}, {450, 1}, {6499, 9}, {6500, 10}, {99999, 10}};
    for (const auto& [oldScore, rank] : ranks) {
        GameStage test;
        saved().setValue(LocalDataType::experience, oldScore);
        AdjustLocalDataForOldVersion::adjustExpScoreForNewVersion();
        EXPECT_EQ(saved().getValue(LocalDataType::experience),
                  rank ? ResConfigSer::getInstance()->getExpRankConfig(rank)->totalScore : oldScore);

        // The same stage is used again, so the conversion is already marked as done and 451 must
        // stay instead of becoming a rank's total.
        saved().setValue(LocalDataType::experience, 451);
        AdjustLocalDataForOldVersion::adjustExpScoreForNewVersion();
        EXPECT_EQ(saved().getValue(LocalDataType::experience), 451);
    }
}

TEST(OldSaves, ExperienceBeyondTheFormerLastRankGoesBackThereOnce)
{
    GameStage test;
    const auto experienceOf = [](int rank) { return ResConfigSer::getInstance()->getExpRankConfig(rank)->totalScore; };
    // This entry marks the earlier conversion as done. Without it the score would be read on the
    // old scale and end at rank 10 at most.
    saved().setValue("adjust_exp_version_7", 1);
    // The first pass takes rank 35 back to 30. The second finds that already done and leaves the
    // same score alone.
    for (const int rank : {30, 35}) { // the second is earned with the later ranks
        saved().setValue(LocalDataType::experience, experienceOf(35));
        AdjustLocalDataForOldVersion::adjustExpScoreForNewVersion();
        EXPECT_EQ(saved().getValue(LocalDataType::experience), experienceOf(rank));
    }
}

TEST(OldSaves, LowRanksOfCloaksAreDoubledOnce)
{
    GameStage test;
    // Skin numbers begin at 1, so ranks 0 to 4 fall on five different cloaks.
    const auto cloak = [](int rank) { return PlayerSkinInfoSer::getInstance()->getPlayerSkinInfo(rank + 1); };
    for (int rank = 0; rank <= 4; ++rank)
        cloak(rank)->setRank(rank);
    AdjustLocalDataForOldVersion::checkAdjustSkinAndBookRank();
    // The second call must change nothing; otherwise rank 1 would become 2 and then 4.
    AdjustLocalDataForOldVersion::checkAdjustSkinAndBookRank();

    std::vector<int> ranks;
    for (int rank = 0; rank <= 4; ++rank)
        ranks.push_back(cloak(rank)->getRank());
    // Ranks 1 to 3 are doubled; 0 has nothing to double and 4 is already too high to be touched.
    EXPECT_THAT(ranks, ElementsAre(0, 2, 4, 6, 4));
}

TEST(Updates, ComeFromThePublishersPageOrElseFromTheStore)
{
    // Only something that looks like a web address is opened. A bare number and an empty value
    // lead to the store page.
    const std::pair<std::string, const char*> cases[] = {
        {"https://example.org/new", "openURL"}, {"12345", "comment"}, {"", "comment"}};
    for (const auto& [address, method] : cases) {
        GameStage test;
        test.silent().java.onCall = [&address](const SilentJava::Call& call, java::Argument* answer) {
            // Only this one setting gets an answer; other calls are merely reported as handled.
            if (call.method == "getOnlineValue" && std::get<std::string>(call.arguments[0]) == "update_url")
                *answer = address;
            return true;
        };
        VersionCheckHelper::download();
        // The download request has to be the last Java call, since only that one is examined.
        const SilentJava::Call& call = test.silent().java.calls.back();
        EXPECT_EQ(call.method, method) << address;
        if (call.method == "openURL") {
            EXPECT_EQ(std::get<std::string>(call.arguments[0]), address);
        }
    }
}

TEST(Score, EachLineIsItsCountTimesItsSetting)
{
    GameStage test;
    test.expectAssertion("getConfigValue");
    // se_layer appears twice and the later 10 counts, so twelve floors give 120. se_notinjured is
    // absent: that raises the announced assertion, and the setting counts as 0.
    test.writeFile("game_config.xml", R"(<root><row key="se_layer" value="1"/><row key="se_layer" value="10"/>
        <row key="se_coin" value="1"/><row key="se_artifact" value="20"/><row key="se_fullhp" value="30"/></root>)");
    GameConfig::getInstance()->load();
    EXPECT_THAT(test.log(), HasSubstr("getConfigValue")) << "se_notinjured is missing";

    GameStatistics& statistics = GameRoot::getInstance()->getGameProgressDataManager()->getGameStatistics();
    statistics.setTotalCoinCollectCount(350);
    statistics.setFullHPPassGuankiaCount(4);
    statistics.setNotInjuredPassGuankiaCount(7);
    CommonData::getInstance()->getRoom().index = 12;

    SettleScoreSummary score = SettleScoreHelper::createSettleScoreInfos();
    EXPECT_EQ(score.lines[SettleScoreType::floors], (SettleScoreInfo{12, 120}));
    EXPECT_EQ(score.lines[SettleScoreType::notInjured], (SettleScoreInfo{7, 0}));
    // Floors 12 * 10, coins 350 * 1 and full health 4 * 30 make 590; the seven uninjured levels
    // add nothing yet.
    EXPECT_EQ(score.total, 120 + 350 + 120);

    using enum ArtifactType;
    for (const ArtifactType artifact :
         {widerOrbit, orbitSpeedUp, attackFromOrbs, armorFromOrbs, missileSpeedUp, surerMissiles})
        GameRoot::getInstance()->getPlayerArtifactManager()->activeArtifact(artifact, false, false);
    // The curse taken twice counts twice, so there are three of them at 40 each.
    for (const int curse : {1, 2, 2})
        NegativeArtifactSystem::getInstance()->addNegaArtifactWithID(curse);
    test.writeFile("game_config.xml", R"(<root><row key="se_layer" value="10"/><row key="se_coin" value="1"/>
        <row key="se_artifact" value="20"/><row key="se_fullhp" value="30"/><row key="se_notinjured" value="40"/></root>)");
    GameConfig::getInstance()->load();
    score = SettleScoreHelper::createSettleScoreInfos();
    EXPECT_EQ(score.lines[SettleScoreType::artifacts], (SettleScoreInfo{6, 120}));
    EXPECT_EQ(score.lines[SettleScoreType::curses], (SettleScoreInfo{3, 120}));
    // The earlier 590, then 7 * 40 = 280 for uninjured levels now that their setting exists, 120
    // for six artifacts and 120 for three curses.
    EXPECT_EQ(score.total, 1110);

    CommonData::getInstance()->setPassAllGuankia(true);
    // Passing the last level adds 10, as much as one more floor.
    EXPECT_EQ(SettleScoreHelper::createSettleScoreInfos().total, score.total + 10);
    CommonData::getInstance()->setGameType(GameType::dayChallenge);
    EXPECT_TRUE(SettleScoreHelper::createSettleScoreInfos().lines.empty());
}

TEST(Score, WildStoredStatisticsOverflowNothing)
{
    RunStage test;
    test.start();
    GameConfig::getInstance()->load();
    test.statistics.saveData();
    // A record written by the game itself is the starting point, so each round differs from a
    // valid one in a single word.
    const std::vector<std::uint8_t> sound = store::getBytes("GameStatisticsKey_1_0").value();
    for (std::size_t word = 0; word < sound.size(); word += 4) {
        std::vector<std::uint8_t> wild = sound;
        // The bytes are in little-endian order and give 2147483647, the largest int. Four bytes
        // are written from each position, so the record's size must be a multiple of four.
        std::ranges::copy(std::array<std::uint8_t, 4>{0xFF, 0xFF, 0xFF, 0x7F}, wild.begin() + long(word));
        store::setBytes("GameStatisticsKey_1_0", wild);
        test.statistics.loadData();
        // With such a value in one factor, a plain int product or sum would overflow and could
        // turn negative. The limits show that the values are bounded before they are multiplied.
        EXPECT_THAT(SettleScoreHelper::createSettleScoreInfos().total,
                    testing::AllOf(testing::Ge(0), testing::Le(100'000'000)))
            << word;
        EXPECT_LE(test.statistics.getBarBaseHpUpValue(), 1'000'000) << word;
        EXPECT_LE(test.statistics.getGameTurn(), 9999) << word;
    }
}

// The difficulty comes first because the amount is recorded under the current one. It stays
// changed after the call.
void leaveUnpaid(GameDifficulty difficulty, int diamonds)
{
    CommonData::getInstance()->setGameDifficulty(difficulty);
    DiamondCompensation::recordUnrewardedDiamond(diamonds);
}

TEST(UnpaidDiamonds, AreSafeBeforeTheButtonAndPaidOnce)
{
    UiStage test;
    CommonData::getInstance()->setDiamondValue(5, true);
    leaveUnpaid(GameDifficulty::easy, 200);
    // The larger amount stays for the same difficulty, while endless keeps a record of its own:
    // 200 + 300 make the 500 shown.
    leaveUnpaid(GameDifficulty::easy, 10); // a trifle replaces nothing
    leaveUnpaid(GameDifficulty::endless, 300);

    ASSERT_TRUE(DiamondCompensation::checkUnrewardedDiamond());
    EXPECT_TRUE(findLabel(test.scene(), "X500"));
    // The check pays into the store at once, while the amount the game displays stays at 5 until
    // the button is tapped.
    EXPECT_EQ(saved().getValue(LocalDataType::diamonds), 505) << "for a player who closes the game now";
    EXPECT_EQ(CommonData::getInstance()->getDiamondValue(), 5);
    EXPECT_EQ(CommonData::getInstance()->getGameDifficulty(), GameDifficulty::easy);

    // The button sits in the middle of the 1242 by 2208 design area, moved by 60 and -350. The
    // wait leaves time for the diamonds to be counted up.
    test.tap({621, 1104 + 60 - 350});
    test.wait(4);
    EXPECT_EQ(CommonData::getInstance()->getDiamondValue(), 505);
    // The tap only brings the displayed amount level with the store. Paying again here would give
    // 1005.
    EXPECT_EQ(saved().getValue(LocalDataType::diamonds), 505);
    EXPECT_FALSE(DiamondCompensation::checkUnrewardedDiamond());
}

TEST(UnpaidDiamonds, FollowTheScoreOfANormalRunAndNoChallengeTouchesThem)
{
    RunStage test;
    test.game->setGameType(GameType::normal);
    test.game->setGameDifficulty(GameDifficulty::easy);
    test.game->setDiamondValue(0, true);
    GameConfig::getInstance()->load();
    test.statistics.setTotalCoinCollectCount(2000);
    // The two thousand coins are taken to score 2000 by themselves, so the other statistics must
    // be zero.
    const int worth = NumericalHelper::getDiamondWithSettleScore(2000);
    DiamondCompensation::recordUnrewardedDiamondForScore();

    test.game->setGameType(GameType::dayChallenge);
    // In a challenge neither recording nor removing may touch the normal run's record, so its
    // exact worth is still paid afterwards.
    DiamondCompensation::recordUnrewardedDiamond(40);
    DiamondCompensation::removeRecord();
    ASSERT_TRUE(DiamondCompensation::checkUnrewardedDiamond());
    EXPECT_EQ(saved().getValue(LocalDataType::diamonds), worth);
}

TEST(UnpaidDiamonds, HaveALimit)
{
    UiStage test;
    leaveUnpaid(GameDifficulty::easy, std::numeric_limits<int>::max());
    // Two records of the largest int would overflow if simply added, so the limit has to apply
    // before the sum is formed.
    leaveUnpaid(GameDifficulty::endless, std::numeric_limits<int>::max());
    ASSERT_TRUE(DiamondCompensation::checkUnrewardedDiamond());
    EXPECT_THAT(saved().getValue(LocalDataType::diamonds), testing::AllOf(testing::Ge(659), testing::Le(784)));
}

} // namespace
