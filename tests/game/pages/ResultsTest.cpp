/*
 * Ends runs with chosen statistics and checks what the results then show, pay and save.
 * ResultsStage fills in the statistics, finish() changes to the results scene, and
 * pressWhenShown() goes through the popups in the order a player meets them. Diamonds are followed
 * in the saved value, in the game's counter, and in the note of unpaid ones that
 * DiamondCompensation pays later. Tests that replace the scene early stand for a game that ends
 * there, and look at what had been saved by then.
 */
#include "Classes/Base/BaseTipsDialog.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/Store/AskCommentBoard.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Game/Effect/Banner/ArtifactGainEffect.h"
#include "Classes/Game/Game/Settlement/DayChallengeSettlementLayer.h"
#include "Classes/Game/Game/Settlement/SettlementLayer.h"
#include "Classes/Game/Main/MissionSystem/MissionSystem.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Home/Shared/DCDataManager.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Main/DiamondCompensation.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "engine/node/Events.h"
#include "engine/picture/Picture.h"
#include "engine/text/Label.h"
#include "tests/support/BattleStage.h"
#include <algorithm>
#include <cmath>
#include <gmock/gmock.h>

namespace {

// Reads the stored value, which can be ahead of the game's own counter until the diamonds have
// landed.
int saved(LocalDataType value) { return LocalDataSer::getInstance()->getValue(value); }

// A run that ends on its results. Videos pay at once.
struct ResultsStage : BattleStage {
    ResultsStage() : BattleStage({.settings = {{"dev.noAD", "1"}}}) {}

    // 360 for the floors, 380 for the coins, 40 and 20 for the clean rooms.
    void earn800()
    {
        // The index counts from 0, so 44 is the 45th floor, and 45 floors at 8 points give the
        // 360.
        room.index = 44;
        statistics.setTotalCoinCollectCount(380);
        statistics.setFullHPPassGuankiaCount(10);
        statistics.setNotInjuredPassGuankiaCount(5);
    }

    void finish(bool won)
    {
        // The outcome is set before the scene changes, because the results are worked out from it;
        // one frame then lets the scene begin.
        game->setPassAllGuankia(won);
        AppRoot::getInstance()->gotoScene(SceneType::settlement);
        frames(1);
    }

    bool shows(const std::string& text) const
    {
        // A label that is missing and one that is hidden both count as not shown.
        const Node* label = findLabel(scene(), text);
        return label && label->isShown();
    }

    void pressWhenShown(const char* chinese)
    {
        const std::string text = LanguageService::getText(chinese);
        // Waits up to 8 seconds for the text, then half a second more before the tap. A failed
        // ASSERT leaves just this helper, so the test itself goes on.
        ASSERT_TRUE(until([&] { return shows(text); }, 8)) << chinese;
        wait(0.5f);
        tapOn(text);
        frames(1);
    }

    bool showsGrade(int grade) const
    {
        // Compares frames by their address, so the sprite must use the very frame that the picture
        // store returns for this grade.
        const SpriteFrame* stamp = pictures::get("settlement_score_level_" + std::to_string(grade) + ".png");
        return std::ranges::any_of(findAll<Sprite>(scene()),
                                   [&](const Sprite* each) { return each->getFrame() == stamp; });
    }

    static bool hasArtifactOfRank(int rank)
    {
        // Which artifact belongs to a rank is looked up in the table, so the tests do not depend
        // on its contents.
        return LocalDataSer::getInstance()->isArtifactUnlocked(
            ResConfigSer::getInstance()->getExpRankConfig(rank)->rewardArtifactType);
    }
};

TEST(Results, AWonRunGivesThreeRanksItsDiamondsAndTheOtherModes)
{
    ResultsStage test;
    // Locked first, so that reaching rank 2 has something to give and the popup with the artifact
    // appears.
    LocalDataSer::getInstance()->setArtifactUnlocked(
        ResConfigSer::getInstance()->getExpRankConfig(2)->rewardArtifactType, false);
    test.earn800();
    // A tenth more diamonds: of 46 that is 4.6, and 4 are paid.
    PlayerDataRe::getInstance()->setProgressPDTypeValue(PDTypeSkinDiamondUp, 0.1f);
    test.finish(true);
    EXPECT_EQ(test.find<SettlementLayer>()->getSumScore(), 800);
    EXPECT_TRUE(test.showsGrade(3));

    test.pressWhenShown("确定"); // 45 diamonds
    ASSERT_TRUE(test.until([&] { return test.find<ArtifactGainEffect>(); }, 2));
    test.pressWhenShown("确定");
    ASSERT_TRUE(test.until([&] { return test.find<UpgradeDiamondEffect>(); }, 2));
    EXPECT_TRUE(test.shows(LanguageService::getText("升级奖励"))); // the name under which they are paid later
    test.pressWhenShown("确定");                                   // 55
    // The rank rewards have been shown and confirmed, but the counter stays at 0 until the sum of
    // everything is claimed.
    EXPECT_EQ(test.game->getDiamondValue(), 0);

    // 800 at rank 3 count 923, of which a twentieth is paid: 46. The cloak adds 4.
    test.pressWhenShown("双倍");
    // The 100 are the 45 and 55 of the ranks. The button doubles the whole sum of 150, not just
    // the part for the score.
    EXPECT_EQ(saved(LocalDataType::diamonds), 2 * (46 + 4 + 100));
    const std::string newModes =
        LanguageService::getText("挑战模式现已解锁") + "\n\n" + LanguageService::getText("无尽模式现已解锁");
    // Both modes are announced in one popup, with an empty line between them.
    EXPECT_TRUE(test.until([&] { return test.shows(newModes); }, 3));
    EXPECT_FALSE(test.find<AskCommentBoard>());
    test.pressBack();
    test.pressWhenShown("确定");
    ASSERT_TRUE(test.until([&] { return test.sceneType() == SceneType::home; }, 5));
    test.wait(1);

    EXPECT_EQ(test.game->getDiamondValue(), 300);
    DiamondCompensation::checkUnrewardedDiamond(); // as the next start does
    EXPECT_EQ(saved(LocalDataType::diamonds), 300) << "nothing more as compensation";
    EXPECT_EQ(test.game->getCurrentExpRankInfo().rank, 3);
    EXPECT_TRUE(test.hasArtifactOfRank(2));
    EXPECT_EQ(saved(LocalDataType::bestScore), 800);
    EXPECT_EQ(saved(LocalDataType::bestNormalRoom), 45);
    EXPECT_EQ(saved(LocalDataType::runsWon), 1);
}

TEST(Results, EachPopupHidesTheScoreLinesUnderIt)
{
    ResultsStage test;
    test.earn800();
    test.finish(true);
    for (const char* button : {"确定", "确定", "确定", "领取"}) { // diamonds, an artifact, diamonds, their sum
        // Waits for the popup without pressing, because the lines must be measured while it still
        // covers them.
        ASSERT_TRUE(test.until([&] { return test.shows(LanguageService::getText(button)); }, 8));
        const std::vector<Sprite*> sprites = findAll<Sprite>(test.scene());
        const auto shade = std::ranges::find(sprites, pictures::get("com_popup_shade.png"), &Sprite::getFrame);
        ASSERT_NE(shade, sprites.end());
        // The shade's size on the stage is its own size times its scale.
        const Rect oval = Rect::around((*shade)->getWorldPosition(), (*shade)->getSize() * (*shade)->getScale());
        for (const char* line : {"胜利", "通关层数", "无伤通关", "总分"}) {
            const Vec2 end = findLabel(test.scene(), LanguageService::getText(line))->toWorld({0, 0}) - oval.center();
            // Measures the line's start as a share of the oval's radius, where 1 is the edge. In
            // an oval of 800 by 400, a point 200 to the side and 50 up gives the root of 0.5² +
            // 0.25², about 0.56, and passes.
            EXPECT_LT(std::hypot(2 * end.x / oval.size.width, 2 * end.y / oval.size.height), 0.75f)
                << line << " lies outside its opaque middle";
        }
        test.pressWhenShown(button);
    }
}

TEST(Results, AGameThatEndsBeforeAnythingIsShownLosesNothingAndCannotBeResumed)
{
    ResultsStage test;
    LocalDataSer::getInstance()->setArtifactUnlocked(
        ResConfigSer::getInstance()->getExpRankConfig(2)->rewardArtifactType, false);
    test.earn800();
    // Saves a run that could be continued, so that the test can show that finishing makes it
    // unusable.
    test.savedRun->recordGameProgress();
    test.finish(true);
    // No popup has been confirmed yet. Experience, artifact and modes must already be saved, and
    // the diamonds noted as unpaid.
    test.replaceScene();

    EXPECT_EQ(saved(LocalDataType::experience), 800);
    EXPECT_TRUE(test.hasArtifactOfRank(2));
    EXPECT_EQ(saved(LocalDataType::dayChallengeUnlocked), 1);
    EXPECT_EQ(saved(LocalDataType::endlessUnlocked), 1);
    EXPECT_FALSE(test.savedRun->enableUseGameProgressData());
    // The first check pays the note, 46 for the score and 100 for the ranks, and clears it, so the
    // second finds nothing. No cloak adds to the 46 here.
    EXPECT_TRUE(DiamondCompensation::checkUnrewardedDiamond());
    EXPECT_EQ(saved(LocalDataType::diamonds), 46 + 100);
    EXPECT_FALSE(DiamondCompensation::checkUnrewardedDiamond());
}

TEST(Results, ATotalOnALimitGetsTheLowerGrade)
{
    ResultsStage test;
    // The lost run brings no points for floors, so the coins are the whole total. A total of 300
    // still has grade 1 and 301 has grade 2; likewise 1500 and 1501 for grades 5 and 6.
    for (const auto& [score, grade] : {std::pair{0, 1}, {300, 1}, {301, 2}, {1500, 5}, {1501, 6}}) {
        test.newRun();
        test.statistics.setTotalCoinCollectCount(score);
        test.finish(false);
        EXPECT_TRUE(test.showsGrade(grade)) << score;
    }
}

TEST(Results, TheFirstWinOpensTheFloorsOnlyAndALostRunAtRankTenTheEndlessMode)
{
    ResultsStage test;
    test.beNovice(false);
    test.finish(true);
    EXPECT_EQ(saved(LocalDataType::firstRun), 0);
    // None of the three can be negative, so a sum of 0 means that each is 0.
    EXPECT_EQ(saved(LocalDataType::dayChallengeUnlocked) + saved(LocalDataType::endlessUnlocked) +
                  saved(LocalDataType::runsWon),
              0);
    EXPECT_TRUE(test.until([&] { return test.shows(LanguageService::getText("完成新手流程")); }, 5));

    test.newRun();
    // Exactly the total that rank ten needs, so this one lost run reaches it.
    test.statistics.setTotalCoinCollectCount(ResConfigSer::getInstance()->getExpRankConfig(10)->totalScore);
    const ArtifactType late = ResConfigSer::getInstance()->getAllArtifactTypes().back();
    LocalDataSer::getInstance()->setArtifactUnlocked(late, false);
    test.finish(false);
    EXPECT_EQ(saved(LocalDataType::endlessUnlocked), 1);
    EXPECT_EQ(saved(LocalDataType::dayChallengeUnlocked), 0);
    EXPECT_TRUE(LocalDataSer::getInstance()->isArtifactUnlocked(late));

    test.beNovice(false);
    // Locked again by hand, or the value from the run before would still be there and hide the
    // result.
    LocalDataSer::getInstance()->setValue(LocalDataType::endlessUnlocked, 0);
    test.finish(false);
    EXPECT_EQ(saved(LocalDataType::endlessUnlocked), 0) << "it waits for the first win";
}

TEST(Results, MissionsAddScoreAndDiamondsAndANewBestAsksForARatingThatPaysOnce)
{
    ResultsStage test;
    LocalDataSer::getInstance()->setValue(LocalDataType::normalRunWon, 1);
    LocalDataSer::getInstance()->setValue(LocalDataType::experience, 1200); // rank 4; the next takes 600
    test.game->setCurrentExpRankInfo({4, 0});
    // The mission has to be in place before the run ends, as the results count it.
    MissionSystem::getInstance()->getPlayerMission()->pushMission(1); // a quick win: 200 points, 70 diamonds
    test.finish(true);
    // The 8 are for the single floor. With 208 points the next rank is not reached, so no rank
    // popup comes before the sum.
    EXPECT_EQ(test.find<SettlementLayer>()->getSumScore(), 8 + 200);

    test.pressWhenShown("领取");
    EXPECT_EQ(saved(LocalDataType::diamonds), 12 + 70);
    test.pressWhenShown("去评论");
    test.pressWhenShown("去评论");
    notices::post(GameEvent::ENTER_FORGROUND);
    // Coming back a second time must not pay again: 82 + 20 = 102, not 122.
    notices::post(GameEvent::ENTER_FORGROUND);
    EXPECT_EQ(saved(LocalDataType::diamonds), 82 + 20);
    EXPECT_EQ(saved(LocalDataType::sentToRate), 1);
}

TEST(Results, AnEndlessRunKeepsItsBestFloorAndCountsItsCurses)
{
    ResultsStage test;
    test.start(GameDifficulty::endless);
    test.room.index = 7;
    // The list is marked as loaded, and the new best must undo that, so that the board asks for it
    // anew.
    DCDataManager::getInstance()->setDataReady(DCLBType::endless, true);
    test.finish(false);
    // Index 7 is the eighth floor. It counts for the endless mode and leaves the normal best at 0.
    EXPECT_EQ(saved(LocalDataType::bestEndlessRoom), 8);
    EXPECT_EQ(saved(LocalDataType::bestNormalRoom), 0);
    EXPECT_FALSE(DCDataManager::getInstance()->getDataReady(DCLBType::endless));
    EXPECT_TRUE(findLabel(test.scene(), LanguageService::getText("挑战魔石")));
}

TEST(Results, ABoardWaitsForTheDiamondsAndTheButtonBelowMakesWayForBoards)
{
    ResultsStage test;
    test.earn800();
    test.beNovice(false);
    test.finish(true);
    const std::string home = LanguageService::getText("确定");
    // Three rank popups come before the sum, all with the same text on their button as the one
    // that leads home.
    for (int popup = 0; popup < 3; ++popup)
        test.pressWhenShown("确定");
    test.pressWhenShown("领取");
    ASSERT_TRUE(test.until([&] { return test.find<BaseTipsDialog>(); }, 3));
    // The counter reaches the saved value when the last diamond lands, so equality here shows that
    // the board did not come too early.
    EXPECT_EQ(test.game->getDiamondValue(), saved(LocalDataType::diamonds)) << "all have landed";
    test.pressBack();
    test.wait(0.5f);
    EXPECT_TRUE(test.shows(home));

    // Opens a board over the finished results. The button must go while the board is there and
    // come back once it closes.
    GlobalHelper::showAddingDiamondViewOnPlusButton();
    test.frames(2);
    EXPECT_FALSE(test.shows(home));
    test.pressBack();
    test.frames(2);
    EXPECT_TRUE(test.shows(home));
}

TEST(ChallengeResults, TimeScoresBetweenOneMinuteAndFourHundredSeconds)
{
    // Each second is worth 5 points from 300 to 400 and 10 below that: 299 gives 500 + 10 = 510,
    // and 60 gives 500 + 2400 = 2900. Under a minute the score is 0, as it is from 400 on.
    for (const auto& [seconds, score] :
         {std::pair{59, 0}, {60, 2900}, {299, 510}, {300, 500}, {399, 5}, {400, 0}, {9999, 0}})
        EXPECT_EQ(DayChallengeSettlementLayer::getTimeScore(seconds), score) << seconds;
}

TEST(ChallengeResults, AFlawlessWinPaysForHalfItsScoreAndLeavesTheNormalRunsNoteAlone)
{
    ResultsStage test;
    // A note from an earlier normal run, which the challenge results must neither pay nor
    // overwrite.
    DiamondCompensation::recordUnrewardedDiamond(300);
    test.game->setGameType(GameType::dayChallenge);
    test.statistics.setPassGuankiaCount(4);
    test.statistics.setNotInjuredPassGuankiaCount(4);
    test.statistics.setTotalBattleTime(200);
    test.finish(true);
    // The 1500 are the time score for 200 seconds: 500 + 100 × 10.
    EXPECT_EQ(DailyDataManager::getInstance()->getCurrentDayBestScore(), 400 + 1500 + 400 + 500);
    test.pressWhenShown("领取");
    // Half of 2800 is 1400, and a twentieth of that is 70. No experience is gained.
    EXPECT_EQ(saved(LocalDataType::diamonds), 70);
    EXPECT_EQ(saved(LocalDataType::experience), 0);

    // The same statistics, but lost: the points for time and the last 500 fall away, and 800
    // remain. The day's best keeps the higher score.
    test.finish(false);
    EXPECT_EQ(test.find<DayChallengeSettlementLayer>()->getSumScore(), 800);
    EXPECT_EQ(DailyDataManager::getInstance()->getCurrentDayBestScore(), 2800);
    test.replaceScene();
    DiamondCompensation::checkUnrewardedDiamond();
    // The 70 of the win, the 20 of the loss, as 800 / 2 / 20, and the 300 of the old note.
    EXPECT_EQ(saved(LocalDataType::diamonds), 370 + 20);
}

TEST(Results, DiamondsThatNoNoteCoversAreSavedAtOnceAndPaidOnce)
{
    const struct {
        GameType run;
        const char* button;
        int due, paid;
    } cases[] = {
        {GameType::dayChallenge, "领取", 20, 20},
        {GameType::dayChallenge, "双倍", 20, 40},
        {GameType::normal, "领取", 4, 4},
        {GameType::normal, "双倍", 4, 8},
    };
    // A new stage for each case, so every one starts without diamonds. The challenge owes 800 / 2
    // / 20 = 20 and the normal run 80 / 20 = 4.
    for (const auto& [run, button, due, paid] : cases) {
        SCOPED_TRACE(due);
        ResultsStage test;
        test.game->setGameType(run);
        test.statistics.setPassGuankiaCount(8);       // a challenge's 800 points
        test.statistics.setTotalCoinCollectCount(80); // another run's 80
        test.finish(false);
        // Saved as soon as the results begin, before any button is pressed.
        EXPECT_EQ(saved(LocalDataType::diamonds), due);

        // Buys 60 diamonds while the results are open. They must add to the amount already saved,
        // not replace it or bring it in again.
        IAPResultFunctions::dealWithIAPResult("kx_diamond_1"); // the counter's plus sells them here too
        test.tapOn("Claim");
        test.wait(3);
        EXPECT_EQ(saved(LocalDataType::diamonds), 60 + due);

        // The plain button adds nothing more to the saved value, and doubling adds the due amount
        // once more: 60 + 20 + 20 = 100.
        test.pressWhenShown(button);
        test.replaceScene();
        EXPECT_FALSE(DiamondCompensation::checkUnrewardedDiamond());
        EXPECT_EQ(saved(LocalDataType::diamonds), 60 + paid);
        // The counter must agree with the saved value in the end, though they were raised at
        // different times.
        EXPECT_EQ(test.game->getDiamondValue(), 60 + paid);
    }
}

} // namespace
