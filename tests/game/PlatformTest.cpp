/*
 * Runs the game against its Java side and checks advertisements, purchases and the diamonds they
 * bring. Session starts a whole game on a real Java machine; tests with acceptRequests use a
 * silent one and call the native report functions themselves. Requests go out through
 * PlatformHelper or PlatformADController and reports are mostly taken in later frames, so the
 * tests run frames between asking and checking. Purchase tests end one Session and start another
 * on the same ScratchFolder, which plays a game that was killed and started again. Counting what
 * works shows whether touch, back key and music were given back.
 */
#include "Classes/Base/BlockingDialog.h"
#include "Classes/Common/CollectDiamondAction.h"
#include "Classes/Common/GiftPackManager.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Common/GrowthFund.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/RewardDiamondForInterstitialAD.h"
#include "Classes/Common/Store/AskCommentBoard.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Main/DiamondCompensationBoard.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Platform/AndroidIntermediary.h"
#include "Classes/Platform/ContactWithAndroid.h"
#include "Classes/Platform/IAPParmas.h"
#include "Classes/Platform/PlatformADController.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "engine/app/Application.h"
#include "engine/app/Host.h"
#include "engine/app/Loop.h"
#include "engine/core/Clock.h"
#include "engine/test/SilentMachine.h"
#include "engine/text/Label.h"
#include "host/JavaMachine.h"
#include "host/Overlay.h"
#include "tests/support/Edition.h"
#include "tests/support/Folders.h"
#include "tests/support/GameStage.h"
#include "tests/support/ScratchFolder.h"
#include "tests/support/UiStage.h"
#include <gmock/gmock.h>
#include <sys/stat.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

using Settings = TextMap<std::string>;

PlatformHelper* platform() { return PlatformHelper::getInstance(); }
PlatformADController* ads() { return PlatformADController::getInstance(); }
// The counter on the screen and the saved amount are kept apart. They differ while diamonds have
// still to fly to the counter, so the tests check both.
int shownDiamonds() { return CommonData::getInstance()->getDiamondValue(); }
int savedDiamonds() { return LocalDataSer::getInstance()->getValue(LocalDataType::diamonds); }

// Searches depth first from the node itself, or from the scene that is current at the call, and
// returns the first label whose whole text matches, or null.
Label* findText(std::string_view text, Node* node = stage::scene())
{
    if (auto* label = dynamic_cast<Label*>(node); label && label->getText() == text)
        return label;
    for (Node* child : node->getChildren())
        if (Label* found = findText(text, child))
            return found;
    return nullptr;
}

// One run of the game on a real Java machine, past its loading scene: a page that hears touches and the
// back key, with music. The setting "java" = "none" leaves Java out.
class Session {
public:
    explicit Session(Settings settings = {}, const ScratchFolder* data = nullptr)
        : m_java(startJava({.jar = folders::build() + "platform.jar", .home = settings["java"], .checks = true})),
          test({.machine = {.java = m_java.get()},
                .storeFile = data ? data->path("save.db") : "",
                .language = 1,
                .settings = settings})
    {
        test.writeFile("bgm_home.mp3", "music");
        // Without a data folder the session writes to its own, which goes with it. With one, the
        // saved game and the record of purchases outlast the session, and the next session on that
        // folder finds them.
        host::setup().writableFolder = (data ? *data : m_ownData).path();
        host::setup().settings.emplace("event_log", "events.log");
        CommonData::getInstance()->init();
        platform()->initOnLoadStart();
        platform()->initOnLoadComplete();
        openPage();
    }

    void openPage()
    {
        Node* page = test.scene()->add(make<Node>());
        page->listenToTouches({.began = [this] { return ++m_heard; }});
        BackKeyHelper::getInstance()->push(page, [this] { ++m_heard; });
        BGMController::getInstance()->playBGM(MusicType::home);
    }

    // Of touches, back key and music: 3 when the game is all there, 0 behind an advertisement.
    int countWhatWorks()
    {
        m_heard = 0;
        test.tap({100, 100});
        test.pressBack();
        // Needs an existing voice, so music must have been started before. A dialog that holds
        // touch and back key but lets the music play gives a count of 1.
        const SilentSpeaker::Voice& music = test.silent().speaker.voices.begin()->second;
        return m_heard + (!music.paused && music.volume == 0.8f);
    }

    // The names of the analytics events that reached the Java side.
    std::vector<std::string> getEvents(std::string_view start = "") const
    {
        std::vector<std::string> names;
        std::istringstream log(m_ownData.read("events.log"));
        // The increment drops the rest of the line, so the next pass starts at a time again. With
        // the start iaa_replay_stage_, the event iaa_replay_stage_click comes back as click. The
        // log is read from the session's own folder, so this is meant for sessions made without a
        // data folder.
        for (std::string time, tag, name, rest; log >> time >> tag >> name; std::getline(log, rest))
            if (name.starts_with(start))
                names.push_back(name.substr(start.size()));
        return names;
    }

    void tapOn(std::string_view text)
    {
        const Label* label = findText(text);
        ASSERT_TRUE(label) << text;
        test.tap(label->getWorldPosition());
    }

private:
    // Members are destroyed from the last to the first: the stage goes while Java still runs, and
    // Java goes while the folder still exists. Moving test further up would break this.
    ScratchFolder m_ownData;
    std::unique_ptr<JavaSide> m_java;
    int m_heard = 0;

public:
    GameStage test;
};

TEST(JavaBridge, EveryCallOfTheGameFindsItsMethod)
{
    testing::internal::CaptureStdout(); // where the machine complains about a misused native interface
    {
        Session game({{"online.refresh_artifact_max", " 12 cards"}, {"online.music_switch", "off"}, {"opener", ""}});
        platform()->requestPermission();
        platform()->onFirstPageEnter();
        platform()->vibrate();
        platform()->quitGame();
        platform()->comment();
        platform()->openURL("https://example.org/");
        platform()->showMoreGamePage();
        platform()->eventBw("name");
        platform()->eventVq("name", "{}");
        EXPECT_TRUE(platform()->isVideoActive());
        EXPECT_TRUE(platform()->isInterstitialActive(ADIntlPositionType::Boss));
        EXPECT_FALSE(platform()->isLoadingAD());
        EXPECT_FALSE(platform()->isMoreGameButtonActive());
        EXPECT_EQ(platform()->getChannelName(), "desktop");
        EXPECT_EQ(platform()->getOnlineValue("enemy_hp_multiple", "1.0"), "1.0");
        // The leading number counts, and the blank before it and the word after it are ignored.
        // Text without a number gives 0, as "off" does in the next check, and the fallback is for
        // keys that are not set.
        EXPECT_EQ(platform()->getOnlineIntValue("refresh_artifact_max", 100), 12);
        EXPECT_EQ(platform()->getOnlineIntValue("music_switch", 1), 0);
        EXPECT_EQ(platform()->getOnlineIntValue("unset", 7), 7);
        bool accepted = false;
        platform()->verifySensitiveWordsAsyn("name", [&](bool answer) { accepted = answer; });
        EXPECT_TRUE(accepted);
        platform()->showInterstitial({});
        platform()->purchase(IAPParmas({}, "name", "id", "$1", true));
        platform()->showVideo({});
        EXPECT_FALSE(platform()->isVideoActive());
        const Edition velmora(GameDefineData::velmora);
        platform()->showVideo({});
        game.test.wait(6);
        for (int i = 0; i < 1000; ++i) // references that were not freed would pile up and be reported
            platform()->getOnlineValue("key", "otherwise");
        EXPECT_THAT(game.test.log(), Not(HasSubstr("Java")));
    }
    // Looked at after the block, so that complaints made while the session shuts down are caught
    // too.
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "");
}

TEST(JavaBridge, AMissingMethodOrAnExceptionIsLoggedAndTheNextCallWorks)
{
    Session game;
    ContactWithAndroid* contact = ContactWithAndroid::getInstance();
    EXPECT_FALSE(contact->jniCommonVoidCallIIFStr("noSuchMethod", java::className, 1, 2, 3, "4"));
    EXPECT_FALSE(contact->jniCommonBoolCallI("isVideoActive", java::className, 1));
    EXPECT_EQ(contact->jniCommonStringCall("getChannelName", "some/other/Class"), "");
    EXPECT_THAT(game.test.log(), HasSubstr("noSuchMethod"));

    EXPECT_FALSE(java::callVoid("openURL", "(Ljava/lang/String;)V", {std::int64_t{0}})); // arrives as null
    EXPECT_THAT(game.test.log(), HasSubstr("NullPointerException"));
    EXPECT_EQ(platform()->getChannelName(), "desktop");
}

TEST(JavaBridge, TextGoesOutAsItIsAndComesBackAsGb2312)
{
    Session game;
    platform()->eventBw("甜品🍰法师");
    // E7 opens a character of three bytes and only two are there, so the broken end arrives as one
    // replacement character.
    platform()->eventBw("cut\xE7\x94");
    EXPECT_THAT(game.getEvents(), ElementsAre("甜品🍰法师", "cut\uFFFD"));
    EXPECT_EQ(platform()->getOnlineValue("unset", "中文"), "\xD6\xD0\xCE\xC4");
}

TEST(JavaBridge, ReportsComeOnlyInTheHostsTurnOfARunningFrame)
{
    Session game;
    std::string order;
    loop::onTurn([&] { order += "turn "; });
    events::listenForever(loop::beforeUpdate, [&] { order += "update "; });
    platform()->showVideo({.onShowSuccess = [&] {
        order += "shown ";
        platform()->showVideo({.onShowSuccess = [&] { order += "again "; }}); // replaces the function that runs
        // Runs after its own function has been replaced and still uses what that function
        // captured, so the caller has to keep the old one alive until it returns.
        order += "asked ";
    }});
    loop::stop();
    game.test.frames(3);
    EXPECT_EQ(order, "");
    loop::start();
    game.test.frames(2);
    // Nothing comes while the loop is stopped. The second request is made within the first report,
    // and its answer waits for the next turn instead of coming in the same one.
    EXPECT_EQ(order, "turn shown asked update turn again update ");
}

TEST(JavaBridge, OnlyWebAddressesAreOpenedAndNoShellSeesThem)
{
    const ScratchFolder folder;
    // The script writes its arguments into a pipe, each followed by a bar. A single bar at the end
    // shows that the address arrived as one argument, with its $( ), & and ; untouched.
    const std::string opener = folder.write("opener", "#!/bin/sh\nprintf '%s|' \"$@\" >" + folder.path("pipe") + "\n");
    chmod(opener.c_str(), 0700);
    mkfifo(folder.path("pipe").c_str(), 0600);
    Session game(Settings{{"opener", opener}});
    for (const char* refused : {"file:///etc/passwd", "--help", "javascript:http://x", "http://x y"}) {
        platform()->openURL(refused);
        ASSERT_THAT(game.test.log(), HasSubstr(refused));
    }
    platform()->openURL("https://example.org/?a=$(id)&b=;ls");
    // Checked before the pipe is read: if the address had been refused, no script would write, and
    // the read would wait for ever.
    ASSERT_THAT(game.test.log(), Not(HasSubstr("example.org")));
    EXPECT_EQ(folder.read("pipe"), "https://example.org/?a=$(id)&b=;ls|");
}

TEST(JavaBridge, AVisitToTheStoreThatOpensNothingIsPlayedAndPaysForTheRating)
{
    for (const char* address : {"", "https://example.org"}) {
        const std::unique_ptr<JavaSide> java = startJava({.jar = folders::build() + "platform.jar", .checks = true});
        const std::unique_ptr<Application> game = createApplication(); // the host's own, so that it hears of the visit
        UiStage test({.machine = {.java = java.get()},
                      .assetFolder = folders::assets(),
                      .settings = {{"store_address", address}, {"opener", ""}},
                      .application = game.get()});
        test.silent().graphics.unpacksAtlases = false;
        test.wait(4);
        make<AskCommentBoard>()->runEnter();
        test.tapOn("Rate Us");
        test.frames(1);
        EXPECT_TRUE(findText("Store page"));
        test.tapOn(LanguageService::getText("下次吧")); // lies behind the panel
        // Neither a tap on the board behind the panel nor the back key may end the visit or pay
        // early. The 20 diamonds come once the panel has gone by itself.
        service<Overlay>()->passBackKey();
        EXPECT_EQ(savedDiamonds(), 0);
        test.wait(2);
        EXPECT_FALSE(findText("Store page"));
        EXPECT_EQ(savedDiamonds(), 20);
        test.tapOn("OK");
        EXPECT_FALSE(test.find<DiamondCompensationBoard>());
    }
}

TEST(JavaBridge, TheGameEndsWhenAskedTwiceWithinTheTip)
{
    Session game;
    platform()->quitGame();
    // The tip has to survive the change of scene: it is there at 1.9 s and gone at 2.1 s. A
    // request after that counts as a first one again, so the frame that follows it still returns
    // true.
    stage::show(make<Scene>());
    game.test.wait(1.9f);
    EXPECT_TRUE(findText("再按一次退出游戏"));
    game.test.wait(0.2f);
    EXPECT_FALSE(findText("再按一次退出游戏"));
    platform()->quitGame();
    EXPECT_TRUE(host::frame(frameInterval));
    platform()->quitGame();
    EXPECT_FALSE(host::frame(frameInterval));
}

TEST(Advertisements, EveryEndOfAVideoGivesTheGameBack)
{
    const struct {
        Settings settings;
        int rewards;
        int shown;
        std::vector<std::string> events;
    } cases[] = {
        {{}, 1, 1, {"click", "show", "reward"}},
        {{{"video", "skip"}}, 0, 1, {"click", "show"}},
        {{{"video", "fail"}}, 0, 0, {"click", "adfail"}},
        {{{"video", "none"}}, 0, 0, {"click", "adfail_ad_not_ready", "adfail"}},
        {{{"java", "none"}}, 0, 0, {}},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(testing::PrintToString(expected.settings));
        Session game(expected.settings);
        int rewards = 0;
        ads()->showVideo([&] { ++rewards; }, ADPositionType::Revive);
        game.test.frames(2);
        // Holds in each of the cases, even where no video will come: the game is blocked from the
        // request until its end is known.
        EXPECT_EQ(game.countWhatWorks(), 0);
        EXPECT_EQ(findText("Advertisement") != nullptr, expected.shown == 1);
        game.test.wait(12);
        EXPECT_EQ(game.countWhatWorks(), 3);
        EXPECT_FALSE(findText("Advertisement"));
        EXPECT_EQ(rewards, expected.rewards);
        EXPECT_EQ(ads()->getShowVideoADTimes(), expected.shown);
        EXPECT_EQ(game.getEvents("iaa_replay_stage_"), expected.events);
    }
}

TEST(Advertisements, EveryEndOfAnInterstitialMovesTheRunOnOnce)
{
    const std::pair<Settings, const char*> cases[] = {
        {{}, "done "},
        {{{"interstitial", "fail"}}, "not shown "},
        {{{"interstitial", "none"}}, "not shown "},
        {{{"java", "none"}}, "not shown "},
    };
    for (const auto& [settings, expected] : cases) {
        SCOPED_TRACE(testing::PrintToString(settings));
        Session game(settings);
        std::string heard;
        ads()->showInterstitial([&] { heard += "done "; }, [&] { heard += "not shown "; }, ADIntlPositionType::Boss);
        game.test.frames(2);
        EXPECT_EQ(game.countWhatWorks(), 0);
        game.test.wait(5);
        EXPECT_EQ(game.countWhatWorks(), 3);
        EXPECT_EQ(heard, expected);
    }
}

TEST(Advertisements, ASecondInterstitialDuringTheFirstIsNotShown)
{
    Session game;
    std::string heard;
    ads()->showInterstitial([&] { heard += "first "; }, {}, ADIntlPositionType::Boss);
    game.test.frames(10);
    ads()->showInterstitial(
        {}, [&] { heard += "not shown, "; }, ADIntlPositionType::Boss);
    game.test.wait(5);
    EXPECT_EQ(heard, "not shown, first ");
    EXPECT_EQ(game.countWhatWorks(), 3);
}

TEST(Advertisements, AReportThatGoesWithItsSceneLeavesTheNextOneWhole)
{
    Session game(Settings{{"video", "none"}});
    ads()->showVideo([] {}, ADPositionType::Revive);
    game.test.frames(2);
    // Takes the old page and the pending report along. The new page then needs listeners of its
    // own, and a count of 3 shows that no block was left behind.
    stage::show(make<Scene>());
    game.test.wait(1);
    game.openPage();
    EXPECT_EQ(game.countWhatWorks(), 3);
}

TEST(Advertisements, WithoutAVideoTheNetworksAreAskedOnceInThirtySeconds)
{
    Session game(Settings{{"video", "none"}});
    // The requests come at 0, 10 and 30.1 seconds. The second falls within thirty seconds of the
    // first and is not passed on, nor does it start the thirty seconds anew, so two clicks are
    // logged.
    for (const float seconds : {10.0f, 20.1f, 1.0f}) {
        ads()->showVideo([] { ADD_FAILURE(); }, ADPositionType::Diamond);
        game.test.wait(seconds);
    }
    EXPECT_EQ(game.getEvents("iaa_diamond_click").size(), 2u);

    // Going back an hour makes the last request lie in the future. Waiting for the clock to catch
    // up would shut videos off for more than an hour, so the next request must go through at once.
    wallclock::followFrames(wallclock::milliseconds() - 3'600'000); // the player sets his clock back
    ads()->showVideo([] { ADD_FAILURE(); }, ADPositionType::Diamond);
    game.test.wait(1);
    EXPECT_EQ(game.getEvents("iaa_diamond_click").size(), 3u);
    EXPECT_EQ(game.countWhatWorks(), 3);
}

// The Java side takes every request here, and the test makes its reports.
void acceptRequests(TestStage& test, const std::string& onlineText = "")
{
    // Copies the text, since the parameter is gone by the time Java is called. The answer can be
    // null, for calls that expect none, and returning true means that the call was taken.
    test.silent().java.onCall = [onlineText](const SilentJava::Call&, java::Argument* answer) {
        if (answer)
            *answer = onlineText;
        return true;
    };
}

TEST(Advertisements, AVideoPaysOnlyAfterMoreThanFiveSeconds)
{
    const struct {
        int publisher;
        const char* channel;
        int milliseconds;
        bool pays;
    } cases[] = {
        {GameDefineData::brastow, "", 5000, false},
        {GameDefineData::brastow, "", 5001, true},
        {GameDefineData::velmora, "desktop", 10, false},
        {GameDefineData::velmora, "rilo", 10, true},
    };
    for (const auto& [publisher, channel, milliseconds, pays] : cases) {
        const Edition edition(publisher);
        GameStage test;
        acceptRequests(test, channel);
        bool paid = false;
        const std::int64_t start = wallclock::milliseconds();
        ads()->showVideo([&] { paid = true; }, ADPositionType::Revive);
        // Sets the clock without running frames, so the elapsed time is exact: 5000 ms do not pay
        // and 5001 do. Under the other publisher the channel decides, and 10 ms can be enough.
        wallclock::followFrames(start + milliseconds);
        AndroidIntermediary::getInstance()->videoADFinishCallback();
        EXPECT_EQ(paid, pays) << channel << milliseconds;
    }
}

TEST(Advertisements, TheNextNetworkIsTriedAfterAFailure)
{
    const Edition edition(GameDefineData::noPublisher);
    GameStage test;
    // Three entries carry a 1, and three different networks are expected to be asked, the next one
    // after each failure. The entry with 0 is left out.
    acceptRequests(test, "admob:1_corvane:1_baidu:1_tencent:0");
    int touches = 0, rewards = 0;
    test.scene()->listenToTouches({.began = [&] { return ++touches; }});

    ads()->showVideo([&] { ++rewards; }, ADPositionType::RefreshSkill);
    for (int failures = 0; failures < 2; ++failures) {
        Java_com_tolvane_helper_PlatformHelper_videoADFailed(nullptr, nullptr);
        test.wait(1);
        test.tap({100, 100});
    }
    test.wait(5);
    Java_com_tolvane_helper_PlatformHelper_videoADFinished(nullptr, nullptr);
    // The report is taken in a later frame, so nothing is paid yet. The taps after the two
    // failures must go unheard as well, since touch stays blocked until the last network has
    // finished.
    EXPECT_EQ(rewards, 0);
    test.wait(0.2f);
    test.tap({100, 100});

    EXPECT_EQ(rewards, 1);
    EXPECT_EQ(touches, 1);
    std::vector<int> networks;
    for (const SilentJava::Call& call : test.silent().java.calls)
        if (call.method == "showVideo")
            networks.push_back(std::get<std::int32_t>(call.arguments.at(0)));
    EXPECT_THAT(networks, testing::UnorderedElementsAre(1, 2, 4));
}

TEST(Advertisements, OneThatIsNeverHeardOfAgainGivesTheGameBackAndItsLateReportCountsForNothing)
{
    using Report = void (*)(void*, void*);
    const struct {
        bool video;
        Report appears;
        float blockedSeconds;
    } cases[] = {
        {true, nullptr, 10},
        {true, Java_com_tolvane_helper_PlatformHelper_videoADShowSuccess, 180},
        {false, nullptr, 10},
        {false, Java_com_tolvane_helper_PlatformHelper_interstitialADShowSuccessCallback, 180},
    };
    for (const auto& [video, appears, blockedSeconds] : cases) {
        SCOPED_TRACE(testing::Message() << "video " << video << ", " << blockedSeconds << " s");
        GameStage test;
        acceptRequests(test);
        int heard = 0, notShown = 0;
        test.scene()->listenToTouches({.began = [&] { return ++heard; }});
        BackKeyHelper::getInstance()->push(test.scene(), [&] { ++heard; });
        const auto countWhatWorks = [&] {
            test.tap({100, 100});
            test.pressBack();
            return std::exchange(heard, 0);
        };

        if (video)
            ads()->showVideo([] { ADD_FAILURE(); }, ADPositionType::Revive);
        else
            ads()->showInterstitial([] { ADD_FAILURE(); }, [&] { ++notShown; }, ADIntlPositionType::Boss);
        if (appears)
            appears(nullptr, nullptr);
        // Looks one second before and one second after the limit, which is 10 s for a request
        // without any report and 180 s once the advertisement has appeared.
        test.wait(blockedSeconds - 1);
        EXPECT_EQ(countWhatWorks(), 0);
        test.wait(2);
        EXPECT_EQ(countWhatWorks(), 2);

        // With a block that belongs to someone else in place, a late report that unblocked the
        // game once too often would be noticed. The late reports must not pay or call the
        // not-shown function again either.
        GlobalHelper::blockTouch(); // somebody else's
        Java_com_tolvane_helper_PlatformHelper_videoADFinished(nullptr, nullptr);
        Java_com_tolvane_helper_PlatformHelper_interstitialADFinished(nullptr, nullptr);
        test.wait(1);
        EXPECT_EQ(countWhatWorks(), 0);
        EXPECT_EQ(notShown, video ? 0 : 1);
    }
}

TEST(Advertisements, AVideoThatAppearsAfterAllBlocksTheScreenAgainAndPaysOnce)
{
    const struct {
        float secondsUntilNewScene;
        float secondsUntilItAppears;
    } cases[] = {{0, 11}, {11, 15}, {5, 15}};
    // The video appears after the ten seconds for which an unanswered request blocks the game. The
    // scene stays, changes after those ten seconds or changes within them; 0 stands for no change.
    for (const auto& [secondsUntilNewScene, secondsUntilItAppears] : cases) {
        SCOPED_TRACE(secondsUntilNewScene);
        GameStage test;
        acceptRequests(test);
        int rewards = 0, heard = 0;
        ads()->showVideo([&] { ++rewards; }, ADPositionType::Diamond);
        if (secondsUntilNewScene > 0) {
            test.wait(secondsUntilNewScene);
            stage::show(make<Scene>());
        }
        test.wait(secondsUntilItAppears - secondsUntilNewScene);
        test.scene()->listenToTouches({.began = [&] { return ++heard; }});
        const auto isFree = [&] {
            test.tap({100, 100});
            return std::exchange(heard, 0) == 1;
        };
        EXPECT_TRUE(isFree());

        Java_com_tolvane_helper_PlatformHelper_videoADShowSuccess(nullptr, nullptr);
        test.wait(30);
        EXPECT_FALSE(isFree());
        // The second round repeats the report: the reward must stay at 1 and the screen must stay
        // free.
        for (int report = 0; report < 2; ++report) {
            Java_com_tolvane_helper_PlatformHelper_videoADFinished(nullptr, nullptr);
            test.wait(0.2f);
            EXPECT_EQ(rewards, 1);
            EXPECT_TRUE(isFree());
        }
    }
}

TEST(Advertisements, OfTwoVideosAskedForInTurnOnlyTheSecondPays)
{
    GameStage test;
    acceptRequests(test);
    std::string paid;
    for (const char* request : {"first ", "second "}) {
        ads()->showVideo([&, request] { paid += request; }, ADPositionType::Diamond);
        // More than the thirty seconds that have to lie between two requests to the networks, so
        // that both really go out.
        test.wait(31);
    }
    for (int video = 0; video < 2; ++video) {
        Java_com_tolvane_helper_PlatformHelper_videoADShowSuccess(nullptr, nullptr);
        test.wait(6);
        Java_com_tolvane_helper_PlatformHelper_videoADFinished(nullptr, nullptr);
        test.wait(1);
    }
    EXPECT_EQ(paid, "second ");
}

TEST(Advertisements, TheGiftIsGivenOnceAndOnlyByItsButton)
{
    Session game;
    int taken = 0;
    make<RewardDiamondForInterstitialAD>()->show([&] { ++taken; });
    // Just the music counts here: the tap and the back key are swallowed, and neither of them may
    // give the gift.
    EXPECT_EQ(game.countWhatWorks(), 1);
    game.test.frames(3);
    const Vec2 button = findText("收下")->getWorldPosition();
    game.test.tap(button);
    game.test.tap(button);
    EXPECT_EQ(taken, 1);
    EXPECT_EQ(savedDiamonds(), 10);
}

void buy(const char* productId) { IAPResultFunctions::buy(*IAPResultFunctions::findProduct(productId)); }

TEST(Purchases, DiamondsAreSavedAtOnceAndFlyWhenTaken)
{
    Session game;
    buy("kx_diamond_1");
    game.test.frames(2);
    EXPECT_TRUE(findText("$0.99, no money is taken")) << "the store is told dollars, though the player saw yuan";
    EXPECT_EQ(game.countWhatWorks(), 1);
    game.test.wait(1);
    EXPECT_EQ(savedDiamonds(), 60);
    // The amount is saved before the player has taken it, so a game killed with the dialog open
    // loses nothing. The counter follows when the diamonds fly.
    EXPECT_EQ(shownDiamonds(), 0);
    EXPECT_THAT(game.getEvents("iap_"), ElementsAre("kx_diamond_1"));

    game.tapOn("收下");
    game.test.wait(5);
    EXPECT_EQ(savedDiamonds(), 60);
    EXPECT_EQ(shownDiamonds(), 60);
    EXPECT_EQ(game.countWhatWorks(), 3);
}

TEST(Purchases, AFailureApologisesAndGivesNothingNowOrLater)
{
    for (const Settings& settings : {Settings{{"purchase", "fail"}}, Settings{{"java", "none"}}}) {
        const ScratchFolder data;
        {
            Session game(settings, &data);
            buy("kx_diamond_1");
            game.test.wait(0.8f);
            EXPECT_TRUE(findText("购买失败，请稍后再试"));
            EXPECT_EQ(game.countWhatWorks(), 3);
        }
        data.write("purchases.txt", "kx_diamond_1\nnonsense\xFF\n"); // a stray report
        Session game({}, &data);
        platform()->onFirstPageEnter();
        game.test.wait(1);
        EXPECT_EQ(savedDiamonds(), 0);
    }
}

// The store takes the money after 30 frames, and the goods follow 6 frames later.
TEST(Purchases, WhereverOneIsCutOffTheGoodsComeOnceIfItWasPaid)
{
    for (const bool byNewScene : {false, true}) {
        // 0 and 29 lie before the payment, 33 between the payment and the goods, and 45 after the
        // goods.
        for (const int frames : {0, 29, 33, 45}) {
            SCOPED_TRACE(testing::Message() << frames << " frames, by a new scene: " << byNewScene);
            const ScratchFolder data;
            {
                Session game({}, &data);
                buy("kx_diamond_1");
                game.test.frames(frames);
                EXPECT_EQ(savedDiamonds(), frames == 45 ? 60 : 0);
                if (byNewScene) {
                    stage::show(make<Scene>());
                    game.test.wait(2);
                }
            }
            // A new scene leaves the store running for two more seconds, so the payment goes
            // through whatever the frame. Ending the session stops it, and then only frames past
            // 30 were paid for.
            const bool paid = byNewScene || frames > 30;
            // The second start must find nothing left to hand out: the amount stays 60 and does
            // not become 120.
            for (int start = 0; start < 2; ++start) {
                Session game({}, &data);
                platform()->onFirstPageEnter();
                game.test.frames(2);
                EXPECT_EQ(savedDiamonds(), paid ? 60 : 0);
            }
        }
    }
}

TEST(Purchases, EveryProductThatWasPaidForWhenTheGameWasKilledComesOnce)
{
    const ScratchFolder data;
    const auto holdings = [] {
        int ranks = 0;
        for (const auto& hole : GemstoneSystem::getInstance()->getUsingFAMatrixGemstoneInfo()->getHoles())
            ranks += hole.rank;
        return std::tuple(savedDiamonds(), ranks, GrowthFund::isBought(), IAPResultFunctions::isADRemoved(),
                          PlayerSkinInfoSer::getInstance()->getXmasSkinInfo()->isFullRank(),
                          GiftPackManager::getInstance()->isBoughtToday(GiftPackType::endlessPage));
    };
    for (const IAPProduct& product : IAPResultFunctions::getProducts()) {
        // Each session ends at frame 33, paid for but without its goods, and does not call
        // onFirstPageEnter. The debts gather in the folder, and the holdings stay empty until the
        // recovery below.
        Session game({}, &data);
        buy(product.id);
        game.test.frames(33);
        ASSERT_EQ(holdings(), std::tuple(0, 0, false, false, false, false));
    }
    for (int start = 0; start < 2; ++start) {
        Session game({}, &data);
        platform()->onFirstPageEnter();
        game.test.frames(2);
        // These are sums over the whole product list, 16160 diamonds and 26 ranks, so a new
        // product with such goods changes them. The second start must find the same values, which
        // shows that nothing comes twice.
        EXPECT_EQ(holdings(), std::tuple(15590 + 240 + 330, 3 + 5 + 18, true, true, true, true));
    }
}

TEST(Purchases, AnEarlierPurchaseDoesNotPayForOneThatWasCutOff)
{
    const ScratchFolder data;
    {
        Session game({}, &data);
        buy("kx_diamond_1");
        game.test.wait(1);
        // The session ends right after this request, before the store has been paid. The first
        // purchase, paid for and delivered, must not be taken for its payment.
        buy("kx_diamond_1");
    }
    Session game({}, &data);
    platform()->onFirstPageEnter();
    game.test.frames(2);
    EXPECT_EQ(savedDiamonds(), 60);
}

TEST(Purchases, WhoAsksAgainForWhatHeIsOwedGetsItOnceAndPaysNothing)
{
    // The scene goes after the store's report and takes the goods along, or before it, so that they are on their way.
    for (const int framesInOldScene : {33, 10}) {
        SCOPED_TRACE(framesInOldScene);
        const ScratchFolder data;
        {
            Session game({}, &data);
            buy("kx_diamond_1");
            game.test.frames(framesInOldScene);
            stage::show(make<Scene>());
            // Both rounds reach frame 34, after the payment at 30 and before the goods at 36.
            game.test.frames(34 - framesInOldScene);
            ASSERT_EQ(savedDiamonds(), 0);
            // From here on the store refuses, so goods that arrive after the next request are
            // those already owed, and no apology may appear.
            host::setup().settings["purchase"] = "fail";
            buy("kx_diamond_1");
            game.test.wait(1);
            EXPECT_EQ(savedDiamonds(), 60);
            EXPECT_FALSE(findText("购买失败，请稍后再试"));
        }
        Session game({}, &data);
        platform()->onFirstPageEnter();
        game.test.frames(2);
        EXPECT_EQ(savedDiamonds(), 60);
    }
}

TEST(Purchases, OneThatIsRecoveredWhileItIsPendingGivesItsGoodsOnceAndTheGameBack)
{
    // Tries each frame around the payment at 30, where the recovery and the pending purchase could
    // both hand out the goods; 120 diamonds would mean that they did.
    for (int frames = 29; frames <= 34; ++frames) {
        SCOPED_TRACE(frames);
        Session game;
        buy("kx_diamond_1");
        game.test.frames(frames);
        PlatformHelper::getInstance()->onFirstPageEnter();
        game.test.wait(2);
        EXPECT_EQ(savedDiamonds(), 60);
        EXPECT_FALSE(findAll<BlockingDialog>(game.test.scene()).size());
    }
}

TEST(Purchases, OfTwoButtonsPressedTogetherTheFirstCounts)
{
    Session game;
    buy("kx_removead");
    // Dropped while the first purchase is pending, without an event. Once that purchase has ended,
    // the same product can be bought.
    buy("kx_diamond_1");
    game.test.wait(1);
    EXPECT_THAT(game.getEvents("iap_"), ElementsAre("kx_removead"));
    EXPECT_EQ(game.countWhatWorks(), 3);
    buy("kx_diamond_1");
    game.test.wait(1);
    EXPECT_EQ(savedDiamonds(), 60);
}

TEST(Purchases, AdvertisementsAndTheCloakCanBeBought)
{
    Session game;
    buy("kx_removead");
    game.test.wait(1);
    std::string heard;
    ads()->showVideo([&] { heard += "reward "; }, ADPositionType::Revive);
    ads()->showInterstitial([&] { heard += "done"; }, [&] { heard += "not shown"; }, ADIntlPositionType::Room);
    // No frame has run since the requests: with the removal bought, both answer before they
    // return, the video with its reward and the interstitial as not shown.
    EXPECT_EQ(heard, "reward not shown");
    EXPECT_EQ(game.countWhatWorks(), 3);

    void* announced = nullptr;
    events::listenForever("IAP_SHOP_ITEM_PURCHASE", [&](void* item) { announced = item; });
    buy("kx_christmas");
    game.test.wait(1);
    const ShopItemInfoBase* cloak = PlayerSkinInfoSer::getInstance()->getXmasSkinInfo();
    EXPECT_TRUE(cloak->isFullRank());
    // The item travels as a void pointer, so this holds only if the sender passes the address of
    // the ShopItemInfoBase part.
    EXPECT_EQ(announced, cloak);
}

TEST(Purchases, ARequestDeliversEachResultOnce)
{
    const GameStage test;
    std::string heard;
    IAPParmas request({[&] { heard += "success "; }, [&] { heard += "fail "; }, [&] { heard += "complete "; }}, "name",
                      "id", "$1", true);
    EXPECT_FALSE(request.success("other"));
    EXPECT_TRUE(request.success("id"));
    EXPECT_FALSE(request.success("id"));
    request.fail();
    request.fail();
    // Success and failure are each delivered once and independently of one another, so a failure
    // after the success is still heard. Complete comes once, with the success, and an id that does
    // not match delivers nothing.
    EXPECT_EQ(heard, "success complete fail ");
}

TEST(FlyingDiamonds, NoneIsLostToSpendingOrToTheEndOfTheScene)
{
    GameStage test;
    CommonData::getInstance()->setDiamondValue(100, true);
    int done = 0;
    make<CollectDiamondAction>()->show(47, VqGetDiamondMethod::Video, [&] { ++done; });
    make<CollectDiamondAction>()->show(0, VqGetDiamondMethod::Video, [&] { ++done; });
    EXPECT_EQ(savedDiamonds(), 147);
    // Spends while the 47 are still in the air: 100 + 47 - 30 = 117. A landing that saved its own
    // idea of the total would bring the 30 back or lose part of the 47.
    CommonData::getInstance()->minusDiamondValue(30, true);
    EXPECT_EQ(savedDiamonds(), 117); // the game may be killed at any moment
    test.wait(5);
    EXPECT_EQ(done, 2);
    EXPECT_EQ(shownDiamonds(), 117);
    EXPECT_EQ(savedDiamonds(), 117);

    make<CollectDiamondAction>()->show(20, VqGetDiamondMethod::Settlement);
    // Stops as soon as the counter moves, so that the remaining diamonds are still flying when the
    // scene goes. The limit of 300 frames ends the loop if none lands.
    for (int frame = 0; frame < 300 && shownDiamonds() == 117; ++frame)
        test.frames(1);
    ASSERT_LT(shownDiamonds(), 137);
    stage::show(make<Scene>());
    test.frames(1);
    EXPECT_EQ(shownDiamonds(), 137);
    EXPECT_EQ(savedDiamonds(), 137);
}

} // namespace
