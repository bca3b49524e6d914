/*
 * Checks the leaderboards, the nickname and the daily challenge page, from the requests sent to
 * the rows a player reads. Most tests run on a silent machine: requests pile up in a queue,
 * takeRequests() empties it, and the test answers by ticket, in the order and with the result it
 * wants. The last test talks to a local server over HTTP instead and starts the game three times
 * on one data folder. Client, cache and game data are singletons, so each test builds its stage
 * before it touches them.
 */
#include "Classes/Base/Widget/BaseInputNode.h"
#include "Classes/Common/Store/GiftPackBoard.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Home/Challenge/DCCreateNameBoard.h"
#include "Classes/Home/Challenge/DCLeaderBoard.h"
#include "Classes/Home/Challenge/DayChallengeLayer.h"
#include "Classes/Home/Challenge/HPELeaderBoard.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Home/Shared/DCDataManager.h"
#include "Classes/Home/Shared/DiamondNode.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Util/QzTimeUtil.h"
#include "engine/app/Host.h"
#include "engine/core/Clock.h"
#include "engine/test/SilentMachine.h"
#include "host/CurlNet.h"
#include "host/server/LocalServer.h"
#include "tests/support/Edition.h"
#include "tests/support/Folders.h"
#include "tests/support/Player.h"
#include "tests/support/RoomHands.h"
#include "tests/support/ScratchFolder.h"
#include <gmock/gmock.h>
#include <unistd.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

using enum DCLBType;

// The code of a score is then the score and the sum of the name's UTF-16 units.
const TextMap<std::string> knownServer = {
    {"server_host", "example.org"}, {"score.shifts", "0,0,0,0,0,0,0,0"}, {"score.divisors", "1,1,1,1,1,1"},
    {"score.multiplier", "1"},      {"score.removal_code", "7654321"},   {"dev.passNormalMoode", "1"},
};

DayChallengeSer& client() { return *DayChallengeSer::getInstance(); }
DCDataManager& cache() { return *DCDataManager::getInstance(); }
CommonData& game() { return *CommonData::getInstance(); }

// Takes the queue and leaves it empty, so the next call returns just what was sent since. Tests
// use this to prove that a step sent nothing.
std::vector<SilentNet::Request> takeRequests(TestStage& test) { return std::exchange(test.silent().net.requests, {}); }

void answerAll(TestStage& test, const std::string& body, int status = 200)
{
    // Every waiting request gets the same body, whether it asked for the top list or the own
    // entry. Requests that an answer sets off wait for the next call.
    for (const SilentNet::Request& request : takeRequests(test))
        host::answer(request.ticket, status, body, "");
    test.frames(2);
}

// As the player reads them, from the top; the own row is the last.
std::vector<std::string> rowsOf(Node* board)
{
    // Joins rank, name and score with blanks, as in "12 Ada 34". An empty name leaves two blanks,
    // "2  0", and a row with fewer than three labels throws.
    std::vector<std::string> rows;
    for (DCLeaderBoardItemNode* row : findAll<DCLeaderBoardItemNode>(board)) {
        const std::vector<Label*> texts = findAll<Label>(row);
        rows.push_back(texts.at(0)->getText() + ' ' + texts.at(1)->getText() + ' ' + texts.at(2)->getText());
    }
    return rows;
}

// The name board must be open. Whether it closes depends on the name: a refused one leaves it open
// for another try.
void enterName(UiStage& test, const std::string& name)
{
    findAll<TextInput>(test.find<DCCreateNameBoard>()).at(0)->setText(name);
    test.tapOn(LanguageService::getText("完成"));
}

TEST(LeaderboardClient, SendsTheAddressesAndBodiesThatTheServerKnows)
{
    UiStage test({.settings = knownServer});
    client().uploadScore(7, endless);
    EXPECT_THAT(takeRequests(test), IsEmpty()) << "without a nickname";

    // The user's id begins with the milliseconds at which the name was made, so the clock is set
    // before createUsername(). The date in the expected address is read after it, to fall on the
    // same day.
    wallclock::followFrames(1'600'000'000'000);
    client().createUsername("甜");
    const std::string user = "1600000000000__%E7%94%9C";
    const std::string base = "http://example.org:8801/leaderboard?date=" + QzTimeUtil::getTodayString() + "&state=";
    client().uploadScore(7, endless);
    cache().requirePlayerLBData(dayChallenge);
    // The other edition holds until the test ends. The same endless board then has state 3, where
    // it had 2 before.
    const Edition other(GameDefineData::velmora);
    cache().requireTop100LBDatas(endless);
    client().removeUser();

    // What is no upload has false for its third field and an empty body.
    const auto get = [](const std::string& url) { return testing::FieldsAre(testing::_, url, false, ""); };
    // 13 digits of 48 and 1 + 6, two underscores of 95, U+751C and the score.
    const std::string upload = "type=2&user=" + user + "&score=7&code=30808";
    // The requests must come in exactly this order with none besides. The code of the upload adds
    // up as 624 + 7 + 190 + 29980 + 7 = 30808.
    EXPECT_THAT(takeRequests(test), ElementsAre(testing::FieldsAre(testing::_, base + "2", true, upload),
                                                get(base + "0&type=3&user=" + user), get(base + "3&type=4"),
                                                get("http://example.org:8801/leaderboard?type=7654321&user=" + user)));
    EXPECT_EQ(test.silent().net.readSeconds, 5);
}

TEST(LeaderboardClient, AnAnswerOfAnyShapeOrSizeEndsTheWait)
{
    UiStage test({.settings = knownServer});
    client().createUsername("Ada");
    // Both requests of a board get the same answer: an object can fill the own row, which comes
    // last, and an array the list above it. What cannot be read leaves "- Ada 0" for the own row.
    const struct {
        std::string answer;
        std::vector<std::string> rows;
    } cases[] = {
        {R"({"rank": 12, "score": 34})", {"12 Ada 34"}},
        {R"({"rank": "x", "score": 99999999999})", {"- Ada 0"}},
        {R"({"rank": 3, "score")", {"- Ada 0"}},
        {"", {"- Ada 0"}},
        {"<html>", {"- Ada 0"}},
        {std::string(100000, '['), {"- Ada 0"}},
        {R"([{"user": ")" + std::string(3 << 20, 'x') + "\"}]", {"- Ada 0"}},
        {R"([7, null, {"user": 1, "score": [2]}])", {"1  0", "2  0", "3  0", "- Ada 0"}},
        {R"([{"user": "plain", "score": 9}, {"user": "1__"}, {"user": "1__a__b"}])",
         {"1 plain 9", "2  0", "3 a__b 0", "- Ada 0"}},
        {"[{\"user\": \"1__a\\n\\u0000\\u2028b\xFF🍰\"}]", {"1 ab🍰 0", "- Ada 0"}},
        {R"([{"user": ")" + std::string(10000, 'W') + "\"}]", {"1 " + std::string(64, 'W') + " 0", "- Ada 0"}},
    };
    // Among the cases are a score beyond 32 bits, which counts as 0, and an answer of 3 MiB, which
    // gives no list at all, while a name of 10000 letters is cut to 64. A user is split at the
    // first "__", so "1__a__b" is named "a__b", and one without it is a name as a whole. Line
    // breaks, zero characters and broken bytes vanish from a name, but an emoji stays.
    for (const auto& [answer, rows] : cases) {
        SCOPED_TRACE(answer.substr(0, 50));
        // Marks the cached list as stale, or the next board would show the previous case's rows
        // without asking.
        cache().setDataReady(endless, false);
        Node* board = test.scene()->add(make<DCLeaderBoardEndless>());
        answerAll(test, answer);
        ASSERT_EQ(rowsOf(board), rows);
        const Label* name = findAll<Label>(findAll<DCLeaderBoardItemNode>(board)[0])[1];
        // The drawn width counts, so a long name passes by being scaled down. The extra tenth
        // leaves room for rounding.
        EXPECT_LT(name->getWidth() * name->getScale(), 540.1f);
        board->removeSelf();
    }
}

TEST(Leaderboards, TwoViewsWaitForAllAnswersAndAThirdAsksNobody)
{
    UiStage test({.settings = knownServer});
    // Builds 150 entries with scores from 150 down to 1; the last one closes the array where the
    // others put a comma.
    std::string many = "[";
    for (int score = 150; score > 0; --score)
        many += R"({"user": "1__P", "score": )" + std::to_string(score) + (score > 1 ? "}," : "}]");

    Node* first = test.scene()->add(make<DCLeaderBoardEndless>());
    EXPECT_EQ(test.silent().net.requests.size(), 1u) << "no own entry without a nickname";
    // Keeps the first view's ticket aside, so that answerAll() below reaches just the requests
    // made after it.
    const std::vector<SilentNet::Request> early = takeRequests(test);
    make<DCCreateNameBoard>()->show(true, {});
    enterName(test, "Ada");
    Node* second = test.scene()->add(make<DCLeaderBoardEndless>());
    answerAll(test, many);
    EXPECT_THAT(rowsOf(test.scene()), IsEmpty()) << "nor an own row for the new name";

    // Status 0 with an error text stands for a request that failed. It is the last answer awaited,
    // so both views fill now, from the list that came in before.
    host::answer(early[0].ticket, 0, "", "timed out");
    test.frames(2);
    const std::vector<std::string> rows = rowsOf(first);
    // 102 of the 150 entries and the own row. Entry 101, counted from 0, has rank 102 and score
    // 150 - 101 = 49.
    ASSERT_EQ(rows.size(), 103u) << "a failure keeps the list";
    EXPECT_EQ(rows[101], "102 P 49");
    EXPECT_EQ(rowsOf(second), rows);
    // This board is not even added to the scene: its rows come from the cache while it is built.
    EXPECT_EQ(rowsOf(make<DCLeaderBoardEndless>()), rows);
    EXPECT_THAT(takeRequests(test), IsEmpty());

    // The view is gone before its answers arrive, and they must then not mark the daily list as
    // ready.
    test.scene()->add(make<DCLeaderBoardDayChallenge>())->removeSelf();
    answerAll(test, many);
    EXPECT_FALSE(cache().getDataReady(dayChallenge)) << "its view went before the answer";
}

TEST(Nickname, IsRefusedWithItsReason)
{
    // The reasons below are compared as Chinese text, so the stage starts in that language.
    UiStage test({.language = 1, .settings = knownServer});
    // Nine characters are too many, and eight pass further down. Seven and an emoji are refused
    // too, so an emoji counts as more than one.
    const std::pair<const char*, const char*> cases[] = {
        {" \t", "昵称不能为空"},           {"一二三四五六七八九", "昵称不能太长"}, {"一二三四五六七🍰", "昵称不能太长"},
        {"a b", "不能包含空格或特殊字符"}, {"a_b", "不能包含空格或特殊字符"},      {"大管理员", "不能包含敏感词"},
    };
    make<DCCreateNameBoard>()->show(true, {});
    for (const auto& [name, reason] : cases) {
        enterName(test, name);
        EXPECT_TRUE(findLabel(test.scene(), reason)) << name;
    }
    EXPECT_FALSE(client().getUsernameActive());
    // The blanks around the name are cut off before it is checked, while one inside it is refused.
    enterName(test, " 一二三四五六七八 ");
    EXPECT_EQ(client().getPlayerSourcUsername(), "一二三四五六七八");

    LanguageService::getInstance()->setCurrentLanguageType(LanguageType::english);
    // The accepted name closed the first board, so a new one is needed. In English sixteen letters
    // are refused and leave the board open for the fifteen.
    make<DCCreateNameBoard>()->show(true, {});
    enterName(test, "SixteenLettersXX");
    enterName(test, "FifteenLettersX");
    EXPECT_EQ(client().getPlayerSourcUsername(), "FifteenLettersX");
    // There is no score to upload yet, so a new name alone sends nothing.
    EXPECT_THAT(takeRequests(test), IsEmpty());
}

TEST(Nickname, TheFirstIsFreeAndAChangeCostsOnceWhenItIsAccepted)
{
    Player test({.settings = knownServer});
    // With a best floor saved, a new name has something to upload, which the request bodies below
    // show.
    LocalDataSer::getInstance()->setValue(LocalDataType::bestEndlessRoom, 12);
    // A change costs 200, so 399 pays for one and leaves 199, one too few for a second.
    game().setDiamondValue(399, true);
    // Clears away what the start has asked for, so that the later checks see just the requests of
    // the nickname.
    answerAll(test, "[]");
    test.openPage(HomeLayer::endless);
    test.tapButton("home_endless_lb_btn.png");
    HPELeaderBoard* dialog = test.find<HPELeaderBoard>();
    test.tap({621, 1800});
    ASSERT_TRUE(dialog->isVisible()) << "the first row is no empty space";
    EXPECT_THAT(rowsOf(dialog), ElementsAre("- - 0"));

    test.choose("创建昵称");
    enterName(test, "Ada");
    EXPECT_THAT(takeRequests(test), ElementsAre(testing::Field(&SilentNet::Request::body, HasSubstr("Ada&score=12"))));
    const std::string oldName = client().getPlayerUsername();

    // Neither a refused name nor leaving the board may cost anything.
    test.choose("修改昵称");
    enterName(test, "admin");
    test.goBack();
    EXPECT_EQ(game().getDiamondValue(), 399);

    test.choose("修改昵称");
    enterName(test, "Bea");
    // A second tap on the same spot must not charge again: 399 - 200 = 199. The saved value is
    // read, not the counter.
    test.tap({621, 984}); // where its button was
    EXPECT_EQ(LocalDataSer::getInstance()->getValue(LocalDataType::diamonds), 199);
    // The old name is removed first, by an address that ends with it, and then the best floor is
    // uploaded under the new one.
    EXPECT_THAT(takeRequests(test), ElementsAre(testing::Field(&SilentNet::Request::url, testing::EndsWith(oldName)),
                                                testing::Field(&SilentNet::Request::body, HasSubstr("Bea&score=12"))));
    EXPECT_THAT(rowsOf(dialog), ElementsAre("- Bea 0"));
    EXPECT_EQ(findAll<DiamondNode>(dialog).size(), 1u);

    // With 199 left the button leads to the gift packs and not to the name board.
    test.choose("修改昵称");
    EXPECT_FALSE(test.find<DCCreateNameBoard>());
    EXPECT_TRUE(test.find<GiftPackBoard>());
}

TEST(DayChallengePage, AsksForANicknameBeforeItCountsOrCharges)
{
    Player test({.settings = knownServer});
    game().setDiamondValue(50, true);
    // Once with no attempt used, and once with one, after which a start costs diamonds. The count
    // is raised by hand because no run begins.
    for (const int attempts : {0, 1}) {
        AppRoot::getInstance()->gotoScene(SceneType::home);
        test.wait(0.5f);
        test.openPage(HomeLayer::dayChallenge);
        test.tap({621, 350});
        EXPECT_TRUE(test.find<DCCreateNameBoard>());
        EXPECT_EQ(DailyDataManager::getInstance()->getCurrentDayChallengeTimes(), attempts);
        DailyDataManager::getInstance()->addCurrentDayChallengeTime();
    }
    EXPECT_EQ(game().getDiamondValue(), 50);

    // The board is still open from the second round of the loop. The start that follows costs 20,
    // from 50 to 30.
    enterName(test, "Ada");
    // Read before the run starts; the first room behind the lobby must then hold the boss that the
    // calendar showed.
    const int boss = DayChallengeLayer::getCalendarBossEnemyId();
    test.tap({621, 350});
    test.wait(0.1f);
    EXPECT_EQ(game().getDiamondValue(), 30);
    RoomHands(test).leaveByDoor(); // of the lobby
    EXPECT_EQ(GuankiaInfoSer::getInstance()->getGuankiaInfo(game().getRoom().id)->getBossEnemyIDIfExisted(), boss);
}

TEST(DayChallengePage, CountsDownToMidnightAndStaysThere)
{
    Player test({.settings = knownServer});
    const wallclock::Date now = wallclock::localDate();
    // Moves the clock to ten seconds before midnight. At 23:00:00, for example, 86400 - 10 - 82800
    // = 3590 seconds are added, which gives 23:59:50.
    wallclock::advance(86400 - 10 - (now.hour * 3600 + now.minute * 60 + now.second));
    const auto timeLeft = [&] {
        for (const Label* label : findAll<Label>(test.find<DayChallengeLayer>()))
            if (label->getText().starts_with("Time left "))
                return label->getText();
        return std::string();
    };
    // Two of the ten seconds pass, and the pattern leaves a margin around the eight that remain.
    test.wait(2);
    EXPECT_THAT(timeLeft(), testing::MatchesRegex("Time left 00:00:0[6-9]"));
    // Well past midnight the label must stay at zero and neither go below it nor begin a new day.
    // The wait is longer than one second, so that the label has had a change of second to react
    // to.
    wallclock::advance(60);
    test.wait(1.1f);
    EXPECT_EQ(timeLeft(), "Time left 00:00:00");
}

// One start of the whole game, with the stand-in server beside it and real HTTP between them.
class Online {
public:
    explicit Online(const ScratchFolder& data)
        : m_server(LocalServer::start(m_settings, data.path(), folders::assets())),
          test({.machine = {.net = &m_net}, .storeFile = data.path("save.db"), .settings = m_settings})
    {
    }

    template <class View>
    std::vector<std::string> readBoard()
    {
        // Answers arrive in real time, so each round sleeps a millisecond and runs one frame, for
        // ten seconds or somewhat more. If no row appears the result is empty and the caller's
        // comparison fails.
        for (int waited = 0; waited < 10'000 && rowsOf(test.find<View>()).empty(); ++waited) {
            usleep(1000);
            test.frames(1);
        }
        return rowsOf(test.find<View>());
    }

    void goHome()
    {
        usleep(300'000); // a player looks at the results for longer than the upload takes
        AppRoot::getInstance()->gotoScene(SceneType::home);
        test.wait(0.7f);
    }

private:
    // The order of the members matters: the settings are passed to the server, and the server and
    // the net must exist before the game that uses them.
    settings::Map m_settings = {{"dev.passNormalMoode", "1"}};
    std::unique_ptr<LocalServer> m_server;
    CurlNet m_net;

public:
    // Last, so that the game is destroyed before the net and the server it talks to.
    Player test;
};

TEST(LeaderboardsOnline, TheScoreOfARunStandsOnTheBoardAlsoAfterARestartAndMovesWithANewName)
{
    const ScratchFolder data;
    std::string score;
    {
        // The braces end this game and its server before the next pair opens the same folder.
        Online online(data);
        Player& test = online.test;
        EXPECT_THAT(online.readBoard<DCLeaderBoardDayChallenge>(), ElementsAre("- - 0"));
        test.openPage(HomeLayer::dayChallenge);
        // The first tap asks for a name and the second starts the run.
        test.choose("开始");
        enterName(test, "甜Ada");
        test.choose("开始");
        for (RoomHands hands(test); hands.sceneType() == SceneType::game; hands.leaveByDoor())
            hands.waitUntilReady();
        score = std::to_string(DailyDataManager::getInstance()->getCurrentDayBestScore());
        // A score of 0 would look like no score at all, and the rows below would prove nothing.
        ASSERT_NE(score, "0");
        online.goHome();
        // The same line twice: once in the list and once as the own row.
        EXPECT_THAT(online.readBoard<DCLeaderBoardDayChallenge>(), ElementsAre("1 甜Ada " + score, "1 甜Ada " + score));
        DailyDataManager::getInstance()->setCurrentDayBestScore(0); // so that only the server can know it
    }
    {
        Online online(data);
        EXPECT_THAT(online.readBoard<DCLeaderBoardDayChallenge>(), ElementsAre("1 甜Ada " + score, "1 甜Ada " + score));
        LocalDataSer::getInstance()->setValue(LocalDataType::bestEndlessRoom, 12);
        // The new name takes the saved best floor to the endless board and removes the old name
        // with its daily score.
        make<DCCreateNameBoard>()->show(false, {});
        enterName(online.test, "Bea");
        online.goHome();
        EXPECT_EQ(online.test.log(), "");
    }
    Online online(data);
    // Neither Ada's daily entry nor one for Bea is left, since the day's best was set to 0 above.
    EXPECT_THAT(online.readBoard<DCLeaderBoardDayChallenge>(), ElementsAre("- Bea 0"));
    EXPECT_THAT(online.readBoard<DCLeaderBoardEndless>(), ElementsAre("1 Bea 12", "1 Bea 12"));
}

} // namespace
