// What holds a room up, and must let it go again: the pause page, the questions, the owl, the banner.
#include "Classes/Base/Widget/PlayerCoinUI.h"
#include "Classes/Game/Game/Artifact/ArtifactSprite.h"
#include "Classes/Game/Game/Effect/Banner/GameBannerWarnEffect.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Dialog/ContinueDialog.h"
#include "Classes/Game/Game/GameNode/Dialog/PauseLayer.h"
#include "Classes/Game/Game/GameNode/Dialog/QuitGameTipsDialog.h"
#include "Classes/Game/Game/GameNode/Dialog/WatchVideoToGetGameCoin.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameDropItemHelper.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Main/DiamondCompensation.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Main/SceneResLoader.h"
#include "Classes/Main/SceneType.h"
#include "Classes/Platform/AndroidIntermediary.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "engine/app/Host.h"
#include "engine/picture/Picture.h"
#include "engine/test/SilentMachine.h"
#include "engine/text/Label.h"
#include "tests/support/BattleStage.h"
#include <gmock/gmock.h>

namespace {

enum class Video { pays, skipped, fails, notReady, neverComes };

class DialogRoom : public BattleStage {
public:
    // The tests find their buttons by the Chinese captions, so the language has to be set before a
    // room or dialog is built.
    explicit DialogRoom(Setup setup = {}) : BattleStage(std::move(setup))
    {
        LanguageService::getInstance()->setCurrentLanguageType(LanguageType::chinese);
    }

    // Taps the button twice, and lets the video end in that way.
    void watch(std::string_view button, Video video)
    {
        // Counted by reference from inside the handler, which is why the handler must not outlive
        // this call.
        int requests = 0;
        silent().java.onCall = [&](const SilentJava::Call& call, java::Argument* answer) {
            if (call.method == "isVideoActive")
                *answer = video != Video::notReady;
            // Reporting before showVideo has returned is the hardest order for the game: the
            // answer arrives while its own request is still running. The videos that pay or do not
            // come are left out here and handled below.
            if (call.method == "showVideo" && video != Video::pays && video != Video::neverComes) {
                const auto report = video == Video::skipped ? Java_com_tolvane_helper_PlatformHelper_videoADSkipped
                                                            : Java_com_tolvane_helper_PlatformHelper_videoADFailed;
                report(nullptr, nullptr);
            }
            requests += call.method == "showVideo";
            return call.method == "isVideoActive" || call.method == "showVideo";
        };
        // The second tap and the back key both fall while the first request may be pending. For a
        // video that pays, the three together must still lead to one request.
        tapOn(button);
        tapOn(button);
        pressBack();
        if (video == Video::pays) {
            host::toBackground(); // as a phone does under an advertisement
            host::toForeground();
            wait(5.1f);
            // Read after the trip to the background and 5.1 seconds, so a request repeated by the
            // return to the foreground or by a timer in that time would be counted too.
            EXPECT_EQ(requests, 1);
            Java_com_tolvane_helper_PlatformHelper_videoADFinished(nullptr, nullptr);
        }
        // Without any report the dialog needs time to give up. After these 11 seconds the callers
        // go on at once with another watch or with the button that declines, so it must take taps
        // again by then.
        wait(video == Video::neverComes ? 11 : 1);
        // The handler holds references to requests and video, which end with this function; a
        // later Java call would otherwise read dead variables.
        silent().java.onCall = {};
    }

    // Three proofs that nothing holds the room: no dialog is counted, the mage obeys the stick,
    // and the back key opens the pause page and closes it again. The page is closed at the end, so
    // a test can go on playing, but the mage has moved a little.
    void expectFreeToPlay()
    {
        EXPECT_EQ(GlobalData::getInstance()->getDialogCount(), 0);
        const Vec2 from = mage()->getPosition();
        // There must be free floor on that side of the mage, or the check fails though no dialog
        // holds him.
        steer(pi);
        frames(3);
        letGo();
        EXPECT_NE(mage()->getPosition(), from);
        pressBack();
        EXPECT_TRUE(PauseLayer::isShowing());
        pressBack();
        EXPECT_FALSE(PauseLayer::isShowing());
    }

    // The owl must already stand at {6, 7}, put there with showRewardNPC; the mage is set 60 units
    // below it and the dialog has to open by itself. A failed ASSERT leaves this helper but not
    // the test that called it.
    void meetOwl()
    {
        mage()->setPosition(pointOf({6, 7}) - Vec2(0, 60));
        ASSERT_TRUE(until([this] { return find<WatchVideoToGetGameCoin>(); }, 4));
    }

    // Deals far more damage than the mage has and returns when the offer to revive is up. Callers
    // rely on both: a dead mage and an open ContinueDialog.
    void fall()
    {
        enter({.index = 6});
        battle()->hurtPlayer(1000000);
        ASSERT_TRUE(until([this] { return find<ContinueDialog>(); }, 2));
    }
};

// Two of these lists are equal only if the tree holds the same number of nodes, in the same order,
// at the same places. So a shot that was fired or an effect that ended between them is noticed as
// well as a movement.
std::vector<Vec2> allPositions(Node* root)
{
    std::vector<Vec2> positions;
    for (const Node* node : findAll<Node>(root))
        positions.push_back(node->getPosition());
    return positions;
}

TEST(PausePage, ItHoldsAFightStillHoweverOftenItIsAskedFor)
{
    DialogRoom test;
    test.makeMageTough();
    test.enter({.enemies = {{8, 2, 0, 21}, {8, 8, 0, 31}, {10, 5, 0, 61}}});
    test.wait(3);
    // The stick is still held when the page comes and is let go while the page is up. The page
    // therefore has to forget the walk; the comparison with stood below would fail if it went on
    // after the return.
    test.steer(0);
    test.frames(2);

    // The trip to the background asks for the page once and show asks again, yet one PauseLayer
    // may be in the scene.
    host::toBackground();
    host::toForeground();
    PauseLayer::show();
    EXPECT_EQ(findAll<PauseLayer>(test.scene()).size(), 1u);
    test.letGo();
    // Taken after the page is up and the stick is free, so that whatever changes in the next five
    // seconds is the fault of the page.
    const std::vector<Vec2> before = allPositions(test.battle());
    const int hurt = test.hurtTaken();
    test.wait(5);
    EXPECT_EQ(allPositions(test.battle()), before);
    EXPECT_EQ(test.hurtTaken(), hurt);
    // The music is lowered to 40 percent of its usual 0.8, that is 0.32, and goes back to 0.8 when
    // the game continues.
    EXPECT_FLOAT_EQ(BGMController::getInstance()->getCurrentVolume(), 0.4f * 0.8f);

    const Vec2 stood = test.mage()->getPosition();
    test.tapOn("继续");
    test.frames(5);
    EXPECT_NE(allPositions(test.battle()), before);
    EXPECT_EQ(test.mage()->getPosition(), stood); // the finger was lifted meanwhile
    EXPECT_FLOAT_EQ(BGMController::getInstance()->getCurrentVolume(), 0.8f);
    test.expectFreeToPlay();
}

TEST(PausePage, OnlyTheIconsThatShowOpenTheirDetails)
{
    DialogRoom test;
    // Each artifact gives one icon, and 20 of them are more than the board can show at once, so
    // some lie outside its visible part.
    for (int i = 0; i < 20; ++i)
        test.grant({ResConfigSer::getInstance()->getAllArtifactTypes().at(i)});
    test.enter();
    PauseLayer::show();
    const std::vector<ArtifactSprite*> icons = findAll<ArtifactSprite>(test.scene());
    ASSERT_EQ(icons.size(), 20u);

    test.tap(icons[17]->getWorldPosition()); // over the empty board of skills
    test.frames(2);
    // The one dialog is the pause page itself. A tap on the hidden icon 17 must leave the count
    // there, while icon 7, which is in view, adds its details as the second.
    EXPECT_EQ(GlobalData::getInstance()->getDialogCount(), 1);
    test.tap(icons[7]->getWorldPosition());
    test.frames(2);
    EXPECT_EQ(GlobalData::getInstance()->getDialogCount(), 2);

    // The first press of the back key takes away the details and leaves the page; the second takes
    // away the page.
    test.pressBack();
    test.frames(2);
    EXPECT_TRUE(PauseLayer::isShowing());
    test.pressBack();
    test.expectFreeToPlay();
}

TEST(PausePage, AnArrowShowsWhileIconsLieBelowTheBoardsEdge)
{
    DialogRoom test;
    // The arrow counts when it is shown and has that picture, so it makes no difference whether a
    // hidden arrow stays in the tree.
    const auto arrows = [&] {
        return std::ranges::count_if(findAll<Sprite>(test.scene()), [](const Sprite* sprite) {
            return sprite->isShown() && sprite->getFrame() == pictures::get("pause_more_arrow.png");
        });
    };
    // Ten artifacts fit on the board and the eleventh does not. It is granted while the page is
    // closed, so the next page has it from the start.
    const std::vector<ArtifactType>& artifacts = ResConfigSer::getInstance()->getAllArtifactTypes();
    for (int i = 0; i < 10; ++i)
        test.grant({artifacts.at(i)});
    test.enter();
    PauseLayer::show();
    EXPECT_EQ(arrows(), 0);
    test.pressBack();

    test.grant({artifacts.at(10)});
    PauseLayer::show();
    EXPECT_EQ(arrows(), 1);
    const Vec2 icon = findAll<ArtifactSprite>(test.scene()).at(7)->getWorldPosition();
    test.press(icon);
    // The drags are measured from the place of the press, not from each other: the finger goes up
    // 60, on to 250, then back to 60, without lifting. At 60 something is still hidden, at 250 the
    // end is in view, and on the way back the arrow has to return.
    for (const auto& [dragged, expected] : {std::pair{60, 1}, {250, 0}, {60, 1}}) {
        test.drag(icon + Vec2(0, dragged));
        test.frames(2);
        EXPECT_EQ(arrows(), expected) << dragged;
    }
}

TEST(PausePage, AFingerThatLiftsFromContinueUnderABoardResumesNothing)
{
    DialogRoom test;
    test.grant({ArtifactType::hpUp1});
    test.enter();
    PauseLayer::show();
    // Finger 1 goes down on the continue button before the details open above it, and lifts when
    // they are there. The button must not take that release as a tap, or the fight would go on
    // under an open dialog.
    test.press(findLabel(test.scene(), "继续")->getWorldPosition(), 1);
    test.tap(test.find<ArtifactSprite>()->getWorldPosition());
    test.lift(1);
    test.frames(2);
    ASSERT_TRUE(PauseLayer::isShowing());
    EXPECT_FALSE(test.battle()->isAwake());

    // With the details gone the same button has to work again, so the lost release may not leave
    // it stuck.
    test.pressBack();
    test.tapOn("继续");
    test.expectFreeToPlay();
}

TEST(PausePage, GoingHomeKeepsARunThatCanBeResumedAndAsksAboutOneThatCannot)
{
    DialogRoom test;
    test.enter();
    // The recorded progress makes this a run that can be resumed: home leaves without a question,
    // and the record must still be usable afterwards.
    test.savedRun->recordGameProgress();
    PauseLayer::show();
    test.tapOn("首页");
    EXPECT_TRUE(test.until([&] { return test.sceneType() == SceneType::home; }, 2));
    EXPECT_TRUE(test.savedRun->enableUseGameProgressData());
    test.wait(1);

    // The first half ended in the home scene, so a battle has to be set up afresh: first the
    // assets, then the run, then the room.
    SceneResLoader::getInstance()->loadAsset(SceneResType::game);
    test.newRun();
    test.enter();
    test.savedRun->recordGameProgress();
    DiamondCompensation::recordUnrewardedDiamond(5000);
    // These three counted resumes are what makes home ask this time; the first run had none and
    // left at once.
    for (int resume = 0; resume < 3; ++resume)
        test.savedRun->addActiveExistedGameProgressDataTime();
    PauseLayer::show();
    // The back key and the cancel button must do the same: take away the question, keep the page
    // and leave the fight asleep, so that home can be asked for again.
    for (const bool byKey : {true, false}) {
        test.tapOn("首页");
        ASSERT_TRUE(test.find<QuitGameTipsDialog>());
        byKey ? test.pressBack() : test.tapOn("取消");
        EXPECT_FALSE(test.find<QuitGameTipsDialog>());
        EXPECT_TRUE(PauseLayer::isShowing());
        EXPECT_FALSE(test.battle()->isAwake());
    }
    test.tapOn("首页");
    test.tapOn("退出");
    EXPECT_TRUE(test.until([&] { return test.sceneType() == SceneType::home; }, 2));
    // Quitting gives the run up for good. Both the saved progress and the 5000 recorded diamonds
    // must be gone, or the home scene could still offer them.
    EXPECT_FALSE(test.savedRun->hasGameProgressDataAndDisableRecord());
    EXPECT_FALSE(DiamondCompensation::checkUnrewardedDiamond());
}

TEST(PausePage, GoingHomeAsksAfterAFallThatTheMageHasSurvived)
{
    const struct {
        GameDifficulty difficulty;
        int room;
        bool byVideo, asks;
    } cases[] = {
        {GameDifficulty::easy, 6, false, true},
        {GameDifficulty::endless, 6, true, true},
        {GameDifficulty::easy, 2, false, false}, // nothing is saved before
    };
    for (const auto& [difficulty, room, byVideo, asks] : cases) {
        DialogRoom test({.difficulty = difficulty});
        // With one revival in stock the mage gets up without any offer; with none the
        // ContinueDialog comes and a video has to pay for him.
        PlayerDataRe::getInstance()->setBasePDTypeValue(PDTypeReliveTimes, byVideo ? 0 : 1);
        test.enter({.index = room});
        test.savedRun->recordGameProgress(); // as the room before this one did
        test.battle()->hurtPlayer(1000000);
        if (byVideo) {
            ASSERT_TRUE(test.until([&] { return test.find<ContinueDialog>(); }, 2));
            test.watch("好的", Video::pays);
        }
        PauseLayer::show();
        test.tapOn("首页");
        EXPECT_EQ(test.find<QuitGameTipsDialog>() != nullptr, asks) << room;
        // The two outcomes exclude each other: where the question appears, the home scene must not
        // come within two seconds, and where it does not, it must.
        EXPECT_EQ(test.until([&] { return test.sceneType() == SceneType::home; }, 2), !asks) << room;
    }
}

TEST(PausePage, OnceTheRunIsDecidedHomeOnlyClosesItAndWhatIsDueComes)
{
    constexpr int firstBoss = 501, queen = 550;
    // The ways in which a run can be decided. A novice's run is won in room 501 and the others in
    // room 550; in the cases with 0 the mage falls, in a normal run, an endless one and a day
    // challenge.
    const struct {
        GameType type;
        GameDifficulty difficulty;
        bool novice;
        int wonRoom; // 0: the mage dies
    } cases[] = {
        {GameType::normal, GameDifficulty::easy, false, queen},
        {GameType::normal, GameDifficulty::easy, true, firstBoss},
        {GameType::dayChallenge, GameDifficulty::easy, false, queen},
        {GameType::normal, GameDifficulty::easy, true, 0},
        {GameType::normal, GameDifficulty::endless, false, 0},
        {GameType::dayChallenge, GameDifficulty::easy, false, 0},
    };
    for (const auto& [type, difficulty, novice, wonRoom] : cases) {
        SCOPED_TRACE(testing::Message() << int(type) << ' ' << int(difficulty) << ' ' << wonRoom);
        DialogRoom test({.difficulty = difficulty});
        test.game->setGameType(type);
        if (novice)
            test.beNovice(false);
        if (wonRoom) {
            test.enter(wonRoom);
            for (BaseEnemy* enemy : GameHelper::getLiveEnemies())
                enemy->deadWithType(BaseEnemy::DeadType::killed);
        } else {
            test.enter({.index = 6});
            test.battle()->hurtPlayer(1000000);
        }
        // Every way to open the page is tried in turn on the same decided run, so closing the page
        // by home must leave what is due still pending for the next round.
        for (const auto& open : test.waysToPause()) {
            test.wait(wonRoom ? 0.9f : 0.2f); // the last time, his coins are being counted
            open();
            // What is due comes within 8 seconds once nothing holds it, as the last check shows.
            // Waiting equally long under the page proves that the page holds it back.
            test.wait(8);
            ASSERT_TRUE(PauseLayer::isShowing()) << "what is due waits for the player";
            test.tapOn("首页");
            test.frames(2);
            EXPECT_FALSE(PauseLayer::isShowing());
            EXPECT_FALSE(test.find<QuitGameTipsDialog>());
        }
        // A fall may be followed by the offer to revive or by the results, a victory by the
        // results; this test accepts either.
        const auto isDue = [&] { return test.find<ContinueDialog>() || test.sceneType() == SceneType::settlement; };
        EXPECT_TRUE(test.until(isDue, 8));
        EXPECT_EQ(test.game->getPassAllGuankia(), wonRoom != 0);
    }
}

TEST(PausePage, DuringTheBannerOfTheLastFightNothingIsDecidedAndHomeLeaves)
{
    DialogRoom test;
    test.build(550);
    test.wait(0.5f);
    // The room is still unready under its banner. Though a victory in room 550 decides a run,
    // nothing has happened yet, so home has to leave instead of merely closing the page.
    ASSERT_FALSE(test.battle()->isReady());
    PauseLayer::show();
    test.tapOn("首页");
    EXPECT_TRUE(test.until([&] { return test.sceneType() == SceneType::home; }, 2));
}

TEST(PausePage, NoTimeCountsAsFoughtWhileTheRoomIsHeld)
{
    DialogRoom test;
    test.enter({.index = 6});
    test.wait(2.5f);
    PauseLayer::show();
    test.wait(60);
    test.tapOn("继续");
    test.battle()->hurtPlayer(1000000);
    ASSERT_TRUE(test.until([&] { return test.find<ContinueDialog>(); }, 2)); // after one second
    test.wait(60);
    test.watch("好的", Video::pays); // and one after it
    test.statistics.onPassGuankia();
    // The free stretches are 2.5 seconds, 1 until the offer and 1 after the video, together 4.5,
    // which is read as 4. Either minute, or the 5.1 seconds of the video, would push the sum well
    // past that.
    EXPECT_EQ(test.statistics.getTotalBattleTime(), 4);
}

TEST(Revival, OnlyAVideoThatPaysRevives)
{
    DialogRoom test;
    test.fall();
    // The same offer has to survive all four failures in a row, with a tap beside the dialog and
    // the back key each time. The back key must neither decline it nor open the pause page over
    // it.
    for (const Video video : {Video::skipped, Video::fails, Video::notReady, Video::neverComes}) {
        test.watch("好的", video);
        test.tap({50, 50});
        test.frames(2);
        EXPECT_TRUE(test.find<ContinueDialog>());
        EXPECT_TRUE(test.mage()->isDead());
        EXPECT_FALSE(PauseLayer::isShowing());
    }
    test.watch("好的", Video::pays);
    EXPECT_FALSE(test.mage()->isDead());
    EXPECT_EQ(test.statistics.getReliveTimes(), 1);
    test.expectFreeToPlay();
}

TEST(Revival, AVideoThatAppearsLateRevivesOnlyWhileTheOfferStands)
{
    for (const bool declines : {false, true}) {
        DialogRoom test;
        test.fall();
        test.watch("好的", Video::neverComes);
        if (declines)
            test.tapOn("不要");
        // This report comes after the dialog has given up waiting. If the offer still stands the
        // mage is revived when the video ends; if the player has declined, the same two reports
        // must change nothing.
        Java_com_tolvane_helper_PlatformHelper_videoADShowSuccess(nullptr, nullptr);
        test.wait(6);
        Java_com_tolvane_helper_PlatformHelper_videoADFinished(nullptr, nullptr);
        test.wait(1);
        EXPECT_EQ(test.statistics.getReliveTimes(), declines ? 0 : 1);
        if (!declines)
            test.expectFreeToPlay();
    }
}

TEST(Revival, WhoDeclinesSeesTheResults)
{
    DialogRoom test;
    test.fall();
    test.watch("好的", Video::fails);
    // Finger 1 rests on the button that declines while another finger taps the one that accepts.
    // The release of finger 1 still has to count, and the results must be there without a further
    // frame.
    test.press(findLabel(test.scene(), "不要")->getWorldPosition(), 1);
    test.tapOn("好的"); // a second finger
    test.lift(1);
    EXPECT_EQ(test.sceneType(), SceneType::settlement);
}

TEST(Owl, ItAsksAgainUntilAVideoHasPaid)
{
    DialogRoom test;
    test.enter();
    test.battle()->getDropItemHelper()->showRewardNPC(test.pointOf({6, 7}));
    const int coins = test.player->getCoin();

    // After each failure the owl must stay and ask again when the mage comes back, the purse must
    // be unchanged, and the room must be free.
    for (const Video video : {Video::skipped, Video::fails, Video::notReady, Video::neverComes}) {
        test.meetOwl();
        test.watch("收下", video);
        if (test.find<WatchVideoToGetGameCoin>()) // else the back key has declined
            test.tapOn("下次吧");
        EXPECT_EQ(test.player->getCoin(), coins);
        test.expectFreeToPlay();
    }

    test.meetOwl();
    test.watch("收下", Video::pays);
    const int gift = test.player->getCoin() - coins;
    // The gift is drawn by chance, so the range from 10 to 30 is checked, and then that the
    // caption names the very sum that went into the purse.
    EXPECT_THAT(gift, testing::AllOf(testing::Ge(10), testing::Le(30)));
    EXPECT_TRUE(findLabel(test.scene(), "收下" + std::to_string(gift) + "金币"));
    test.expectFreeToPlay();

    // The mage returns to the place that opened the dialog before; once paid, the owl must not ask
    // again.
    test.mage()->setPosition(test.pointOf({6, 7}) - Vec2(0, 60));
    EXPECT_FALSE(test.until([&] { return test.find<WatchVideoToGetGameCoin>(); }, 3));
    EXPECT_EQ(test.battle()->getPlayerCoinUI()->getCoin(), coins + gift);
}

TEST(Owl, AVideoThatAppearsWhenTheNextFightHasBegunHoldsIt)
{
    DialogRoom test;
    test.enter();
    test.battle()->getDropItemHelper()->showRewardNPC(test.pointOf({6, 7}));
    test.meetOwl();
    test.watch("收下", Video::neverComes);
    // The next room is entered while the request is still unanswered. When the video then appears,
    // the pause page has to hold the new fight, and it stays after the video until the player
    // continues.
    test.enter();
    Java_com_tolvane_helper_PlatformHelper_videoADShowSuccess(nullptr, nullptr);
    EXPECT_TRUE(PauseLayer::isShowing());
    test.wait(6);
    Java_com_tolvane_helper_PlatformHelper_videoADFinished(nullptr, nullptr);
    test.wait(1);
    test.tapOn("继续");
    test.expectFreeToPlay();
}

TEST(Owl, ItsAnswerComesOnceThoughSomebodyKeepsTheDialogAndNeverToARoomThatIsGoing)
{
    DialogRoom test;
    test.enter();
    std::vector<bool> answers;
    const auto offer = [&] {
        auto* dialog = make<WatchVideoToGetGameCoin>();
        dialog->setResultFunc([&](bool given) { answers.push_back(given); });
        return dialog->runEnter();
    };
    // This reference keeps the dialog alive after it has closed. Letting it go at the end destroys
    // the dialog, and that must not send a second answer.
    Strong<Node> kept = offer();
    test.pressBack();
    EXPECT_THAT(answers, testing::ElementsAre(false));
    test.expectFreeToPlay();
    kept = nullptr;

    offer();
    test.replaceScene();
    test.frames(1);
    // Still the one answer from the first dialog: neither its late destruction nor the loss of the
    // second one with its scene may call the function.
    EXPECT_THAT(answers, testing::ElementsAre(false));
}

TEST(Banner, TheRoomWaitsForItAlsoThroughAPause)
{
    DialogRoom test;
    test.build(GuankiaInfoSer::getInstance()->getRandGuankiaIDWithBossID(12));
    test.wait(1);
    EXPECT_TRUE(findLabel(test.find<GameBannerWarnEffect>(), "布丁"));
    EXPECT_EQ(test.countSounds("BOSS横幅文字出现.mp3"), 2);

    test.pressBack();
    test.wait(3);
    EXPECT_FALSE(test.battle()->isReady());
    test.pressBack();
    // The pause is left out of the count: 1 second before it and 0.8 after it leave the room
    // unready, and 0.3 more, 2.1 in total, end the banner. The 3 seconds under the page alone
    // would have finished it if it had run on.
    test.wait(0.8f);
    EXPECT_FALSE(test.battle()->isReady());
    test.wait(0.3f);
    EXPECT_FALSE(test.find<GameBannerWarnEffect>());
    test.expectFreeToPlay();
}

} // namespace
