/*
 * Starts LocalServer inside the test process and talks to it over HTTP, through the game's own
 * client in Served and through a bare socket in Caller. LocalServer::start() writes host, port and
 * the numbers behind the score codes into a settings map, and Served hands that map to its stage,
 * so the game's side computes codes that the server accepts. The server's data stays in a scratch
 * folder, which is how a second Served on the same folder can check what outlasts a restart.
 */
#include "Classes/Util/QzStringUtil.h"
#include "engine/data/Http.h"
#include "engine/test/TestStage.h"
#include "host/CurlNet.h"
#include "host/server/LocalServer.h"
#include "tests/support/ScratchFolder.h"
#include <arpa/inet.h>
#include <chrono>
#include <gmock/gmock.h>
#include <json/json.h>
#include <optional>
#include <thread>
#include <unistd.h>

using testing::HasSubstr;
using testing::Not;

namespace {

const std::string today = "/leaderboard?date=2020-07-29&state=0";
// Stands for every answer without success. The status is lost here, so tests that care about it
// use Caller.
const std::string refused = "refused";

// The stand-in, asked over real HTTP. Scores carry the code that the game computes.
class Served {
public:
    // Members are initialized in the order of their declaration: start() has to complete the
    // settings before the stage receives them.
    explicit Served(const ScratchFolder& folder, settings::Map given = {})
        : settings(std::move(given)), server(LocalServer::start(settings, folder.path(), folder.path())),
          test({.machine = {.net = &m_net}, .settings = settings})
    {
    }

    // An empty body makes it a GET, anything else a POST. The loop has no limit of its own and
    // relies on failed requests being answered too.
    std::string ask(const std::string& path, const std::string& body = "")
    {
        std::optional<std::string> heard;
        http::send({.url = "http://" + settings["server_host"] + ':' + settings["server_port"] + path,
                    .post = !body.empty(),
                    .body = body,
                    .onAnswer = [&](const HttpAnswer& answer) { heard = answer.success ? answer.body : refused; }});
        while (!heard) {
            usleep(200);
            test.frames(1);
        }
        return *heard;
    }

    // The code is computed from the plain name, while the body carries the encoded one. codeError
    // is XORed in: 0 leaves the code right, and 1 flips its lowest bit.
    std::string upload(const std::string& user, int score, const std::string& board = today, int codeError = 0)
    {
        return ask(board, QzStringUtil::format("type=2&user=%s&score=%d&code=%d", QzStringUtil::UrlEncode(user).c_str(),
                                               score, QzStringUtil::createCodeForScore(user, score) ^ codeError));
    }

    // Lists the board in the server's order as "user:score ", with a space after the last entry
    // too. An empty board gives an empty string.
    std::string top(const std::string& board = today)
    {
        std::string lines;
        for (const Json::Value& entry : askJson(board + "&type=4"))
            lines += entry["user"].asString() + ':' + entry["score"].asString() + ' ';
        return lines;
    }

    std::pair<int, int> standing(const std::string& user)
    {
        const Json::Value entry = askJson(today + "&type=3&user=" + QzStringUtil::UrlEncode(user));
        return {entry["rank"].asInt(), entry["score"].asInt()};
    }

private:
    // jsoncpp's >> throws on text that is not JSON, so a refused request ends the test instead of
    // passing for an empty board.
    Json::Value askJson(const std::string& path)
    {
        Json::Value value;
        std::istringstream(ask(path)) >> value;
        return value;
    }

    // Declared first and so destroyed last, after the stage that uses it.
    CurlNet m_net;

public:
    settings::Map settings;
    std::unique_ptr<LocalServer> server;
    TestStage test;
};

// A client that keeps to no rule. It waits five seconds at most for anything.
class Caller {
public:
    explicit Caller(const std::string& port)
    {
        const timeval patience = {.tv_sec = 5, .tv_usec = 0};
        for (const int wait : {SO_RCVTIMEO, SO_SNDTIMEO})
            setsockopt(m_socket, SOL_SOCKET, wait, &patience, sizeof patience);
        const sockaddr_in server = {AF_INET, htons(std::stoi(port)), {htonl(INADDR_LOOPBACK)}, {}};
        EXPECT_EQ(connect(m_socket, reinterpret_cast<const sockaddr*>(&server), sizeof server), 0);
    }
    // A copy would close the same socket a second time.
    Caller(const Caller&) = delete;
    ~Caller() { close(m_socket); }

    bool say(std::string_view text) // false once the server has hung up
    {
        // Without MSG_NOSIGNAL, writing to a closed connection would raise SIGPIPE and end the
        // whole test program.
        return send(m_socket, text.data(), text.size(), MSG_NOSIGNAL) == std::ssize(text);
    }

    // "HTTP/1.1 411" has 12 characters, and the status begins at the tenth. If nothing arrives,
    // three spaces are returned, which match no status.
    std::string hearStatus()
    {
        std::string start(12, ' ');
        recv(m_socket, start.data(), start.size(), MSG_WAITALL);
        return start.substr(9);
    }

private:
    const int m_socket = socket(AF_INET, SOCK_STREAM, 0);
};

TEST(LocalServer, KeepsEachPlayersBestAndPutsTheEarlierOfEqualsFirst)
{
    const ScratchFolder folder;
    {
        // The block ends the first server, so the board below has to come from the folder.
        Served served(folder);
        EXPECT_EQ(served.top(), "");
        served.upload("a", 10);
        served.upload("甜🍰", 30);
        served.upload("c", 50);
        served.upload("a", 30);
        served.upload("c", 20);
        served.upload("甜🍰", 30);
    }
    Served served(folder);
    // c keeps 50 in spite of the later 20. Both others have 30, but a reached it after the cake's
    // player, whose second 30 does not count as a later one. So a is third.
    EXPECT_EQ(served.top(), "c:50 甜🍰:30 a:30 ");
    EXPECT_EQ(served.standing("a"), std::pair(3, 30));
    EXPECT_EQ(served.standing("stranger"), std::pair(0, 0));
}

TEST(LocalServer, ADailyBoardIsOfOneDayAndAnEndlessOneOfAll)
{
    const ScratchFolder folder;
    Served served(folder);
    const std::string endless = "/leaderboard?date=2020-07-29&state=2";
    served.upload("a", 1);
    served.upload("a", 2, endless);
    served.upload("b", 1, endless);
    // States 0 and 1 are separate boards even on the same day. State 2 shows the same entries
    // whatever the date.
    EXPECT_EQ(served.top("/leaderboard?date=2020-07-30&state=0"), "");
    EXPECT_EQ(served.top("/leaderboard?date=2020-07-29&state=1"), "");
    EXPECT_EQ(served.top("/leaderboard?date=2020-07-30&state=2"), "a:2 b:1 ");

    // A made-up removal code has seven digits, so 999999 cannot match it by chance.
    EXPECT_EQ(served.ask("/leaderboard?type=999999&user=a"), refused);
    EXPECT_EQ(served.ask("/leaderboard?user=a"), refused);
    EXPECT_EQ(served.top(), "a:1 ");
    // The right code takes the player off every board at once: the daily one is empty afterwards
    // and the endless one keeps b.
    served.ask("/leaderboard?type=" + served.settings["score.removal_code"] + "&user=a");
    EXPECT_EQ(served.top() + served.top(endless), "b:1 ");
}

TEST(LocalServer, RefusesWhatIsWrongAndLetsNothingReachSqlOrAPath)
{
    const ScratchFolder folder;
    folder.write("res/xml/guankias.xml", "<levels/>");
    Served served(folder);
    EXPECT_EQ(served.upload("a", 5, today, 1), refused);
    // upload() sends the right code for each of these, so the name alone is the reason to refuse:
    // empty, too long, or not valid UTF-8.
    for (const std::string& user : {std::string(), std::string(300, 'x'), std::string(10000, 'x'), std::string("\xFF")})
        EXPECT_EQ(served.upload(user, 5), refused) << user.size();
    for (const char* board : {"/leaderboard", "/leaderboard?date=2020-07-29&state=4", "/leaderboard?date=&state=0"})
        EXPECT_EQ(served.upload("a", 5, board), refused) << board;
    // This score does not fit into 32 bits and must not be wrapped into one that does.
    EXPECT_EQ(served.ask(today, "type=2&user=a&score=99999999999&code=1"), refused);
    EXPECT_EQ(served.top(), "");

    // The quote would end an SQL string, and "&score=9" would be a second field if the name were
    // split after decoding. The name has to come back whole, with the score 5.
    const std::string hostile = "'); DROP TABLE scores;--\n\"&score=9";
    served.upload(hostile, 5);
    // Decoded, the name reads ' OR 1=1 --, which would match every row if it were pasted into the
    // statement. The code is valid, so only the handling of the name protects the entry.
    served.ask("/leaderboard?type=" + served.settings["score.removal_code"] + "&user=%27+OR+1%3D1+--");
    EXPECT_EQ(served.top(), hostile + ":5 ");

    // The file name in the request has no influence: the answer is the level list.
    EXPECT_EQ(served.ask("/download?filename=../../server.db"), "<levels/>");
    EXPECT_EQ(served.ask("/server.db"), refused);
}

TEST(LocalServer, RefusesWhatHasNoKnownSizeAndHangsUpOnWhatHasNoEnd)
{
    const ScratchFolder folder;
    folder.write("res/xml/guankias.xml", "<levels/>");
    Served served(folder);
    const std::string post = "POST " + today + " HTTP/1.1\r\n";
    // Gives a length and chunked encoding together. The length must not be relied on then, so the
    // request is refused like one without any length.
    const std::string chunked = post + "Content-Length: 5\r\nTransfer-Encoding: chunked\r\n\r\n";
    for (const auto& [request, status] : {std::pair<std::string, const char*>{chunked, "411"},
                                          {post + "\r\n", "411"},
                                          {"GET /download HTTP/1.1\r\nRange: bytes=0-,0-,0-\r\n\r\n", "400"}}) {
        Caller caller(served.settings["server_port"]);
        caller.say(request);
        EXPECT_EQ(caller.hearStatus(), status) << request;
    }

    // A chunk begins with its size in hexadecimal, and 100000 is 0x100000, or 1,048,576 bytes.
    const std::string megabyte = "100000\r\n" + std::string(0x100000, 'x') + "\r\n";
    for (const std::string& start : {chunked, post + "\r\n", post + "Range: "}) {
        Caller caller(served.settings["server_port"]);
        caller.say(start);
        int sent = 0;
        // Stops at the first failed send or after 64 MiB. A server that went on reading would take
        // all 64 and fail the check below.
        while (sent < 64 && caller.say(megabyte))
            ++sent;
        EXPECT_LT(sent, 64) << start; // the system's buffers take a few
    }
    EXPECT_EQ(served.ask("/download"), "<levels/>");
}

TEST(LocalServer, DrippingConnectionsDoNotHoldUpItsEnd)
{
    using namespace std::chrono_literals;
    const ScratchFolder folder;
    Served served(folder);
    // Sends the start of a request that never gets finished, one byte every 100 ms for up to 10
    // seconds. The port is copied, so the threads do not touch the shared settings.
    const auto drip = [port = served.settings["server_port"]] {
        Caller caller(port);
        for (int drop = 0; drop < 100 && caller.say("G"); ++drop)
            std::this_thread::sleep_for(100ms);
    };
    const std::jthread callers[] = {std::jthread(drip), std::jthread(drip), std::jthread(drip)};
    // Gives the three callers time to connect, so that the server is busy with them when it is
    // told to end.
    std::this_thread::sleep_for(300ms);

    const auto start = std::chrono::steady_clock::now();
    served.server.reset();
    EXPECT_LT(std::chrono::steady_clock::now() - start, 3s);
}

TEST(LocalServer, ARedeemCodeComesFromTheSettingsAndIsGoodOnce)
{
    const ScratchFolder folder;
    const settings::Map codes = {{"server.redeem_codes", "WELCOME:2, WINTER : 4"}};
    // Each temporary server ends with its statement, before the next one opens the same folder.
    // WELCOME gives 0 while no codes are set, then 2, and 0 again after a restart, because its use
    // is stored.
    EXPECT_EQ(Served(folder).ask("/common?type=11&rcode=WELCOME"), "0");
    EXPECT_EQ(Served(folder, codes).ask("/common?type=11&rcode=WELCOME"), "2");
    Served served(folder, codes);
    EXPECT_EQ(served.ask("/common?type=11&rcode=WELCOME"), "0");
    EXPECT_EQ(served.ask("/common?type=11&rcode="), "0");
    EXPECT_EQ(served.ask("/common?type=11&rcode=WINTER"), "4");
}

TEST(LocalServer, MakesUpOnlyWhatTheSettingsLackAndLogsNoSecret)
{
    const ScratchFolder folder;
    const ScratchFolder otherFolder;
    const TestStage test;
    // The log must name score.divisors, whose list holds a 0, but not quote it; 4321 is there to
    // be searched for.
    settings::Map first = {{"score.multiplier", "77"}, {"score.divisors", "4321,0,1,1,1,1"}};
    settings::Map second;
    const auto one = LocalServer::start(first, folder.path(), "");
    const auto other = LocalServer::start(second, otherFolder.path(), "");
    ASSERT_TRUE(one && other);
    EXPECT_EQ(first["server_host"], "127.0.0.1");
    // Both servers run at the same time, so each needs a port of its own.
    EXPECT_NE(first["server_port"], second["server_port"]);
    EXPECT_EQ(first["score.multiplier"], "77");
    EXPECT_NE(first["score.shifts"], second["score.shifts"]);
    EXPECT_THAT(first["score.removal_code"], testing::MatchesRegex("[0-9]{7}"));
    EXPECT_THAT(test.log(), HasSubstr("score.divisors"));
    EXPECT_THAT(test.log(), Not(HasSubstr("4321")));
}

TEST(LocalServer, StaysAwayForARealServerAndSaysWhenItCannotStart)
{
    const ScratchFolder folder;
    const TestStage test;
    // With a host already set, start() returns nothing and leaves the map as it was, with its one
    // entry.
    settings::Map settings = {{"server_host", "example.org"}};
    EXPECT_FALSE(LocalServer::start(settings, folder.path(), ""));
    EXPECT_EQ(settings.size(), 1u);

    settings.clear();
    // These bytes are no database, so the start has to fail, and the log has to name the file.
    folder.write("server.db", std::string(4096, 'x'));
    EXPECT_FALSE(LocalServer::start(settings, folder.path(), ""));
    EXPECT_THAT(test.log(), HasSubstr("server.db"));
}

} // namespace
