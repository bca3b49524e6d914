/*
 * Checks what each publisher's edition of the game does differently: diamond amounts, displayed
 * prices, the order of ad networks and the analytics events. Each test builds a stage whose silent
 * Java side records calls instead of making them, drives the game's shared singletons, and then
 * reads the recorded calls back. The stage starts in Brastow's edition, and an Edition object
 * switches to another one for as long as it is in scope. Singletons and the recorded calls are
 * shared state, so the order of statements inside a test matters.
 */
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Common/Analytics/BwRecordGameTime.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Common/Analytics/VelmoraRecord.h"
#include "Classes/Common/CurrencyConversion.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Platform/ADProportionHelper.h"
#include "Classes/Platform/AndroidIntermediary.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Service/Types/GuankiaType.h"
#include "engine/core/Clock.h"
#include "engine/node/Events.h"
#include "engine/test/SilentMachine.h"
#include "tests/support/Edition.h"
#include "tests/support/RunStage.h"
#include <gmock/gmock.h>
#include <json/json.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The names of Brastow's events since the last call.
std::vector<std::string> takeEvents(TestStage& test)
{
    // Swapping in an empty list clears the whole record, so calls with other method names are
    // dropped here too and the next call sees only what came later.
    std::vector<std::string> names;
    for (const SilentJava::Call& call : std::exchange(test.silent().java.calls, {}))
        if (call.method == "event_bw")
            names.push_back(std::get<std::string>(call.arguments.at(0)));
    return names;
}

Json::Value parse(const std::string& text)
{
    // The stream operator throws on malformed text, so a badly built event fails its test instead
    // of comparing as an empty value.
    Json::Value json;
    std::istringstream(text) >> json;
    return json;
}

TEST(Publishers, BrastowShowsATenthOfTheDiamonds)
{
    const GameStage test;
    // A tenth is rounded to the nearest whole, with halves going away from zero: 25 gives 3, which
    // rules out rounding to even, and -15 gives -2, where adding 5 and cutting off would give -1.
    for (const auto& [amount, shown] : {std::pair{4, 0}, {5, 1}, {14, 1}, {15, 2}, {25, 3}, {-15, -2}})
        EXPECT_EQ(ProxyDataMgr::getInstance()->adjustDiamondValue(amount), shown);
    EXPECT_EQ(ProxyDataMgr::getInstance()->getDayChallengeDiamond(), 20);

    // An edition number without rules of its own leaves amounts as they are.
    const Edition unknown(3);
    EXPECT_EQ(ProxyDataMgr::getInstance()->adjustDiamondValue(15), 15);
    EXPECT_FALSE(ProxyDataMgr::getInstance()->isMultLanguageEnable());
}

TEST(Publishers, EveryProductsPriceConvertsToEachLanguageAndBack)
{
    const GameStage test;
    for (const int language : {0, 1, 2, 3, 5, 7, 8, 9, 11, 15, 19, 20}) {
        LanguageService::getInstance()->setCurrentLanguageType(static_cast<LanguageType>(language));
        for (const IAPProduct& product : IAPResultFunctions::getProducts()) {
            const std::string shown = CurrencyConversion::convert(product.dollars);
            // The equality is tested in both directions: language 0 must show the dollar price
            // itself, and every other listed language must show something different.
            EXPECT_EQ(shown == product.dollars, language == 0) << product.id << " in " << language;
            // Going back works from the shown text alone, so within one language two products with
            // different dollar prices may not share a shown price.
            EXPECT_EQ(CurrencyConversion::revConvert(shown), product.dollars);
        }
        // A price that belongs to no product comes back unchanged.
        EXPECT_EQ(CurrencyConversion::revConvert("$1.23"), "$1.23");
    }
}

TEST(NetworkOrder, FollowsTheWeightsHoweverOddTheyAre)
{
    const GameStage test;
    using Orders = std::set<std::vector<int>>;
    // Each text is paired with the full set of orders it may produce, networks being written as
    // their enum numbers. A weight of 0 drops a network if another has weight, but with only zeros
    // the first one stays. Text without a known network gives 0. The last case adds two weights
    // whose sum exceeds a 32-bit int, and both orders must still occur.
    const std::pair<const char*, Orders> cases[] = {
        {"admob:0_corvane:100", {{2}}},
        {"admob:100_corvane:100", {{1, 2}, {2, 1}}},
        {"admob:0_corvane:0", {{1}}},
        {"adfdf", {{0}}},
        {"", {{0}}},
        {"gdt:1", {{0}}},
        {"corvane:-100&sd_", {{2}}},
        {"admob:1000_admob:100", {{1}}},
        {"corvane:-5_admob:10", {{1, 2}}},
        {"admob:10_corvane:-5", {{1}}},
        {"baidu:1:2_admobmedium: 3", {{5}}},
        {"admob:2147483647_tencent:2147483647", {{1, 3}, {3, 1}}},
    };
    for (const auto& [proportion, possible] : cases) {
        Orders drawn;
        // The order is random, so it is drawn repeatedly and the set collects the distinct
        // results. Comparing whole sets catches an order that should be impossible as well as one
        // that does not turn up.
        for (int i = 0; i < 12; ++i) {
            std::vector<int> order;
            for (ADPlatformType network : createADPlatformPriorityArrayWithProportion(proportion))
                order.push_back(static_cast<int>(network));
            drawn.insert(order);
        }
        EXPECT_EQ(drawn, possible) << proportion;
    }

    EXPECT_THAT(ADProportionHelper::getInstance()->createADPlatformPriorityArray(ADPositionType::Revive),
                ElementsAre(ADPlatformType::Any));
    EXPECT_THAT(test.silent().java.calls, IsEmpty()) << "a publisher's edition reads no weights";
}

TEST(BrastowEvents, NameTheModeTheRoomAndThePosition)
{
    RunStage test;
    test.beNovice(false);
    BwEventMgr* events = BwEventMgr::getInstance();
    CommonData* game = CommonData::getInstance();
    // Room indexes count from 0 and event names from 1, so index 2 is reported as 3.
    game->getRoom().index = 2;
    events->eventGuankiaEnter();
    // Only this value changes between the two room events, and it turns the "guide" in the name
    // into "floor".
    LocalDataSer::getInstance()->setValue(LocalDataType::firstRun, 0);
    events->eventGuankiaPass();
    test.start(GameDifficulty::endless);
    // An endless number includes the laps already played: one lap of 15 rooms plus index 2 plus 1
    // gives 18.
    test.statistics.setGameTurn(1);
    game->getRoom().index = 2;
    events->eventGuankiaGiveup();
    // The position is kept in the manager and the event call passes only the action, so it has to
    // be set first. One call then sends two events, a total for all videos and one for the
    // position.
    events->setADPositionType(ADPositionType::RefreshSkill);
    events->eventVideoAD("show");
    game->setGameType(GameType::dayChallenge);
    events->eventGuankiaFail();
    events->setADPositionType(static_cast<ADPositionType>(13));
    events->eventVideoAD("click");
    events->setADIntlPositionType(ADIntlPositionType::Boss);
    events->eventIntlAD("adfail");
    EXPECT_THAT(takeEvents(test),
                ElementsAre("act_guide_3_enter", "act_floor_3_pass", "act_endless_18_giveup", "iaa_rwdall_show",
                            "iaa_skill_stage_endless_show", "act_challenge_floor_3_fail", "iaa_rwdall_click",
                            "iaa_video_???_click", "iaa_intlall_adfail", "iaa_intl_boss_adfail"));
}

TEST(BrastowEvents, OtherEditionsReportOnlyTheFirstRoomAndBosses)
{
    // Declared before the stage, so that the stage is already built in Velmora's edition.
    const Edition edition(GameDefineData::velmora);
    GameStage test;
    PlayerGuankiaData& room = CommonData::getInstance()->getRoom();
    // The loop counts in the room's own index, so each pass enters the next room. Index 2 is the
    // only boss, and of the elite rooms only index 0 is reported.
    for (room.index = 0; room.index < 4; ++room.index) {
        room.type = room.index == 2 ? GuankiaType::boss : GuankiaType::elite;
        BwEventMgr::getInstance()->eventGuankiaEnter();
    }
    EXPECT_THAT(takeEvents(test), ElementsAre("act_guide_1_enter", "act_guide_3_enter"));
}

TEST(BrastowEvents, PlayTimeLeavesTheBackgroundOut)
{
    GameStage test;
    const std::int64_t start = wallclock::milliseconds();
    // Sets the clock to a number of seconds after the start, runs one frame and returns the events
    // of that step alone.
    const auto frameAt = [&](int seconds) {
        wallclock::followFrames(start + 1000 * seconds);
        test.frames(1);
        return takeEvents(test);
    };
    BwRecordGameTime::getInstance();
    frameAt(30);
    VelmoraRecord::getInstance()->recordOnGameStart();
    notices::post("ENTER_BACKGROUND");
    wallclock::followFrames(start + 60'000);
    notices::post("ENTER_FORGROUND");
    // The second notice must not take the same 30 seconds off again. Of the 90 seconds at the next
    // event, 30 to 60 were in the background, which leaves exactly one minute played; counted
    // twice, the event would wait until 120.
    notices::post("ENTER_FORGROUND");

    EXPECT_THAT(frameAt(89), IsEmpty());
    EXPECT_THAT(frameAt(90), ElementsAre("act_gametime"));
    // The game began at 30 seconds and it is now 90, less the 30 in the background.
    EXPECT_NEAR(VelmoraRecord::getInstance()->getDurationMilliSecondOnGameStop(), 30'000, 50);
    EXPECT_THAT(frameAt(220), ElementsAre("act_gametime")) << "one event, however many minutes have passed";
    // The skipped minutes are not made up for in later frames.
    EXPECT_THAT(frameAt(221), IsEmpty());
}

TEST(VelmoraEvents, CarryExactlyTheirFieldsAndOnlyInVelmorasEdition)
{
    GameStage test({.settings = {{"video_unit_id", "945"}}});
    CommonData::getInstance()->setCurrentExpRankInfo({4, 50});
    CommonData::getInstance()->setGameDifficulty(GameDifficulty::hard);
    GameModeFeatureMgr::getCurrentGameModeFeature(); // the modes ask Java for their online values once
    VelmoraEventMgr* events = VelmoraEventMgr::getInstance();
    // Both shared pieces end in a comma, so a case must add at least one field of its own after
    // them.
    const std::string ad = R"("ad_type": "激励视频", "rit_id": "945", )";
    const std::string room = R"("play_type": "困难模式", "play_id": "", "play_lev": 7, )";

    // Each case has an action, the name of the event it must send, and the fields expected besides
    // "lev", which is in all of them. In the play events "is_continue" is the reverse of the flag
    // after the room number: false gives 1, true gives 0.
    const struct {
        Function<void()> send;
        std::string name;
        std::string fields;
    } cases[] = {
        {[=] { Java_com_tolvane_helper_PlatformHelper_videoADRequestResult(nullptr, nullptr, 12); }, "gt_ad_send",
         ad + R"("ad_code": "12")"},
        {[=] { events->eventADShow(ADPositionType::DayChallengeRefreshSkill); }, "gt_ad_show",
         ad + R"("ad_position": "道具_每日挑战刷新法术", "ad_position_type": "道具", "rit_scene": 0)"},
        {[=] { events->eventADShowEnd(ADPositionType{13}, VelmoraADResult{7}); }, "gt_ad_show_end",
         ad + R"("ad_position": "_", "ad_position_type": "", "result": "未定义")"},
        {[=] { events->eventStartPlay(7, false); }, "gt_start_play", room + R"("is_continue": 1)"},
        {[=] { events->eventEndPlay(7, true, false, 900, 310, 55, true, 6); }, "gt_end_play",
         room +
             R"("is_continue": 0, "result": "失败", "score": 900, "duration": 310, "kill_num": 55, "passed": "yes", "skill_times": 6)"},
        {[=] { events->eventRevive(7); }, "gt_revive", room + R"("method": "观看激励视频")"},
        {[=] { events->eventGuide(VqGuideType::Attack); }, "gt_guide",
         R"("guide_id": 1, "guide_name": "站定自动攻击")"},
        {[=] {
             // The quotation mark inside a name has to arrive escaped, or the text would not
             // parse. Items are numbered from 1 within each list.
             events->eventItemSelect({"火球", "冰\"箭"}, {"火球"});
         },
         "gt_item_select", R"("show_item1_id": "火球", "show_item2_id": "冰\"箭", "get_item1_id": "火球")"},
        {[=] { events->eventGetItem(3, "皇冠", VqItemType::Artifact); }, "gt_get_item",
         R"("item_id": 3, "item_name": "皇冠", "item_type": "神器", "method": "宝箱/酒吧", "item_num": 1)"},
        {[=] {
             // This method must send nothing, otherwise the case would count two calls.
             events->eventGetDiamond(VqGetDiamondMethod::None, 1, 2);
             events->eventGetDiamond(VqGetDiamondMethod::RedeemCode, 10, 30);
         },
         "gt_get_coins", R"("coin_type": "钻石", "method": "兑换码", "coin_num": 10, "coin_left": 30)"},
    };
    std::vector<SilentJava::Call>& calls = test.silent().java.calls;
    for (const auto& [send, name, fields] : cases) {
        calls.clear();
        // The first send runs in the stage's own edition and must leave no call. The second runs
        // in Velmora's, so a total of exactly one call proves both halves. The edition ends with
        // the loop body, which resets it for the next case.
        send();
        const Edition edition(GameDefineData::velmora);
        send();
        ASSERT_EQ(calls.size(), 1u) << name;
        EXPECT_EQ(std::get<std::string>(calls[0].arguments.at(0)), name);
        // Comparing parsed values ignores the order of fields and the spacing, but a missing,
        // extra or differently typed field fails.
        EXPECT_EQ(parse(std::get<std::string>(calls[0].arguments.at(1))), parse("{\"lev\": 4, " + fields + "}"));
    }
}

} // namespace
