/*
 * Plays the game from its home page through whole runs and back, by tapping what a player would
 * tap. A Gamer starts a run, passes room after room by the door, and then either quits or clicks
 * through the results until home is shown again. Along the way the tests look at which scene and
 * pictures are loaded, where a run ends, when it is saved or offered again, and what it costs. The
 * helpers share the state of the game's singletons, so the order of the steps matters: home can be
 * used only while its page exists, and a room has to be ready before it is left.
 */
#include "Classes/Base/BaseTipsDialog.h"
#include "Classes/Game/Game/Settlement/DayChallengeSettlementLayer.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Game/Room/GameLayerLobby.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Home/Shared/DayChallengeSer.h"
#include "Classes/Loading/ChangeSceneLoadingLayer.h"
#include "Classes/Main/DiamondCompensation.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Main/SceneManager.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/LanguageService.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/Picture.h"
#include "engine/text/Label.h"
#include "tests/support/Player.h"
#include "tests/support/RoomHands.h"
#include <gtest/gtest.h>

namespace {

// Used where a test needs a save or another mode at once. Without it the first run ends at room 14
// and is not saved.
const GameStage::Options veteran = {.settings = {{"dev.passNormalMoode", "1"}}};

// Valid only while the home page is there; during a run the instance is empty.
HomeLayer& home() { return *HomeLayer::instanceHomeLayer.get(); }
CommonData& game() { return *CommonData::getInstance(); }
int openDialogs() { return GlobalData::getInstance()->getDialogCount(); }

// The real game from its home page on, through real rooms whose enemies drop dead.
class Gamer : public Player, public RoomHands {
public:
    // Player comes first among the bases, so it is already built when RoomHands receives the
    // reference to it. That order has to stay.
    explicit Gamer(Options options = {}) : Player(std::move(options)), RoomHands(static_cast<UiStage&>(*this)) {}

    void passRoom()
    {
        waitUntilReady();
        leaveByDoor();
    }

    void quitRun()
    {
        // The dialog that opens on back leads home. A second question comes only for some runs, so
        // its button is tapped only if it is there.
        pressBack();
        choose("首页");
        tapIfShown("退出"); // asked when the run cannot be resumed
        wait(0.1f);
    }

    void leaveResults()
    {
        // What the results show differs from run to run, so each round tries every known button
        // and then back. A hundred rounds of half a second give up after 50 s instead of hanging.
        for (int round = 0; round < 100 && sceneType() != SceneType::home; ++round) {
            wait(0.5f);
            for (const char* button : {"领取", "确定", "关闭"})
                tapIfShown(button);
            pressBack();
        }
        // This ends only the helper when it fails; the calling test goes on.
        ASSERT_EQ(sceneType(), SceneType::home);
        wait(0.7f);
    }

private:
    void tapIfShown(const char* chinese)
    {
        // Buttons are named by their Chinese text and looked up in the current language. One that
        // is missing or hidden is passed over without a failure.
        const std::string text = LanguageService::getText(chinese);
        const Label* label = findLabel(scene(), text);
        if (label && label->isShown())
            tapOn(text);
    }
};

TEST(Scenes, ARunTakesTheGamesPicturesAndHomeTakesItsOwnBack)
{
    Gamer test;
    EXPECT_TRUE(test.scene()->getPhysics().stepsItself());
    test.tapOn(LanguageService::getText("开始"));
    EXPECT_TRUE(test.find<ChangeSceneLoadingLayer>());
    test.tapBar(HomeLayer::shop);
    EXPECT_FALSE(home().isSliding()) << "the cover takes the touches";

    // A weak reference does not keep the page alive, so it turns empty when the texture is really
    // freed, not just taken off a list.
    const Weak<Texture> homePage = pictures::find("home_selector_shop.png")->getTexture();
    // Stops in the first frame that has the run's pictures, while the cover is still up, to see
    // that the home page went before them.
    for (int frame = 0; frame < 6 && !pictures::find("rocker_bg.png"); ++frame)
        test.frames(1);
    EXPECT_TRUE(test.find<ChangeSceneLoadingLayer>());
    EXPECT_FALSE(homePage) << "it goes under the cover, to make room for the run's pages";

    test.wait(0.1f);
    EXPECT_TRUE(test.find<GameLayerLobby>());
    EXPECT_FALSE(HomeLayer::instanceHomeLayer);
    EXPECT_FALSE(test.scene()->getPhysics().stepsItself());
    EXPECT_FALSE(pictures::find("home_selector_shop.png"));
    EXPECT_TRUE(pictures::find("rocker_bg.png"));

    // Held weakly, so that the test itself does not keep the lobby alive when its end is checked
    // below.
    const Weak<GameLayerLobby> lobby = test.find<GameLayerLobby>();
    GameRoot::getInstance()->passGame(GuankiaType::normal);
    EXPECT_TRUE(lobby.get()->isInScene() && !lobby.get()->isAwake()) << "it is drawn once more, standing still";
    EXPECT_FALSE(test.find<ChangeSceneLoadingLayer>());
    test.frames(1);
    EXPECT_FALSE(lobby);
    EXPECT_TRUE(test.find<GameLayerBattle>());

    test.quitRun();
    EXPECT_EQ(SceneManager::getInstance()->getPreSceneType(), SceneType::game);
    EXPECT_TRUE(pictures::find("home_selector_shop.png"));
    EXPECT_FALSE(pictures::find("rocker_bg.png"));
    test.wait(0.3f);
    EXPECT_EQ(openDialogs(), 0) << "the mail comes once";
}

TEST(Scenes, OneThatCannotBeBuiltLeavesThePlayerSomewhere)
{
    Gamer test;
    const Scene* before = test.scene();
    // No scene can be built for this number. The call says so and leaves the scene, its type and
    // the type before it as they were.
    EXPECT_FALSE(SceneManager::getInstance()->gotoScene(SceneType(8)));
    test.frames(1);
    EXPECT_EQ(test.scene(), before);
    EXPECT_EQ(test.sceneType(), SceneType::home);
    EXPECT_EQ(SceneManager::getInstance()->getPreSceneType(), SceneType::loading);

    test.choose("开始");
    // The first round fails from the room just entered and lands at home, which is where the
    // second one starts. No room has the id -1.
    for (const char* from : {"a room", "home"}) {
        game().getRoom().id = -1;
        GameRoot::getInstance()->gotoGame();
        test.wait(0.3f);
        EXPECT_EQ(test.sceneType(), SceneType::home) << from;
        EXPECT_TRUE(test.find<HomeLayer>());
        EXPECT_FALSE(test.find<ChangeSceneLoadingLayer>());
        EXPECT_TRUE(pictures::find("home_selector_shop.png"));
    }
}

TEST(Runs, TheFirstEndsAtItsFirstBossAndFromThenOnTheyAreSavedUntilTheyEnd)
{
    Gamer test;
    for (const int lastRoom : {14, 48}) {
        test.choose("开始");
        ASSERT_TRUE(test.find<GameLayerLobby>());
        bool saved = false;
        for (int room = 0; room < 60 && test.sceneType() == SceneType::game; ++room) {
            // Asked before each room is passed, so after the loop it holds the answer for the last
            // room played, when the run could still be resumed.
            saved = GameRoot::getInstance()->getGameProgressDataManager()->enableUseGameProgressData();
            test.passRoom();
        }
        EXPECT_EQ(game().getGuankiaIndex(), lastRoom);
        EXPECT_EQ(saved, lastRoom == 48);
        test.leaveResults();
    }
    test.choose("开始");
    EXPECT_TRUE(test.find<GameLayerLobby>());
}

TEST(Runs, ASavedOneIsOfferedThreeTimesAndKeepsItsDiamondsMeanwhile)
{
    Gamer test(veteran);
    test.choose("开始");
    for (int room = 0; room < 5; ++room)
        test.passRoom();
    DiamondCompensation::recordUnrewardedDiamond(300);

    for (int resume = 0; resume < 3; ++resume) {
        test.quitRun();
        // While the run can still be resumed, its 300 diamonds are not yet up for payment.
        EXPECT_FALSE(DiamondCompensation::checkUnrewardedDiamond());
        test.choose("开始");
        ASSERT_TRUE(test.find<BaseTipsDialog>()) << resume;
        test.choose("继续");
        // Each resume returns to the same place, neither further on nor further back.
        EXPECT_EQ(game().getGuankiaIndex(), 3);
    }
    test.quitRun();
    // The three offers are used up, so a new run begins without a question.
    test.choose("开始");
    EXPECT_TRUE(test.find<GameLayerLobby>());
}

TEST(Runs, EachModeHasItsOwnSaveAndReturnsToItsOwnPage)
{
    Gamer test(veteran);
    test.openPage(HomeLayer::endless);
    test.choose("开始");
    EXPECT_TRUE(game().isEndlessMode());
    for (int room = 0; room < 4; ++room)
        test.passRoom();
    test.quitRun();
    EXPECT_EQ(home().getCurrentPageIndex(), HomeLayer::endless);

    test.openPage(HomeLayer::battle);
    test.choose("开始");
    EXPECT_TRUE(test.find<GameLayerLobby>());
    EXPECT_EQ(game().getGameDifficulty(), GameDifficulty::easy);
    test.quitRun();

    test.openPage(HomeLayer::endless);
    test.choose("开始");
    // This button belongs to the offer to resume, so finding it shows that the run in the other
    // mode has left the endless save alone.
    test.choose("新游戏");
    test.quitRun();
    test.choose("开始");
    EXPECT_TRUE(test.find<GameLayerLobby>()) << "the new game has dropped the saved one";
}

TEST(Runs, TheSecondDailyChallengeCostsOnceHoweverImpatientThePlayer)
{
    Gamer test(veteran);
    game().setDiamondValue(100, true);
    DayChallengeSer::getInstance()->createUsername("Ada");
    test.openPage(HomeLayer::dayChallenge);
    test.choose("开始");
    for (int room = 0; room < 20 && test.sceneType() == SceneType::game; ++room)
        test.passRoom();
    ASSERT_TRUE(test.find<DayChallengeSettlementLayer>());
    EXPECT_EQ(game().getDiamondValue(), 100) << "the first of a day is free";
    test.leaveResults();
    EXPECT_EQ(home().getCurrentPageIndex(), HomeLayer::dayChallenge);
    // The results may have paid something out, so the purse is set again to make the price
    // readable.
    game().setDiamondValue(100, true);

    // Past the cover, as with a second finger that was down before it came.
    test.tap({621, 350});
    test.find<ChangeSceneLoadingLayer>()->removeTouchEvents();
    test.tap({621, 350});
    // Even a direct start of another mode must not get past the start already under way. One price
    // of 20 is taken, and the run stays a challenge.
    home().startNormalGame(GameDifficulty::easy);
    test.wait(0.1f);
    EXPECT_TRUE(game().isChallengeGame());
    EXPECT_EQ(game().getDiamondValue(), 80);
    EXPECT_EQ(DailyDataManager::getInstance()->getCurrentDayChallengeTimes(), 2);
}

} // namespace
