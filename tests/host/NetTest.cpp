/*
 * Sends requests through CurlNet to a small socket server on this machine and checks what the
 * game's answer callback receives. A test gives Server the raw bytes to send, points a request at
 * getUrl(), and lets the Network fixture run frames until the answer arrives on the game's thread.
 * The server's own thread fills m_request without a lock, so a test reads it through getRequest(),
 * which joins that thread first.
 */
#include "Classes/Util/QzHttpClient.h"
#include "engine/data/Http.h"
#include "engine/test/TestStage.h"
#include "host/CurlNet.h"
#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <thread>
#include <unistd.h>

using namespace std::string_literals;
using testing::HasSubstr;
using testing::Not;

namespace {

// Takes one connection on this machine and sends it the given bytes.
class Server {
public:
    // What follows the reply: the connection is shut down, stays open without another byte, or
    // carries one "x" about every 5 ms until sending fails.
    enum Then { hangsUp, fallsSilent, drips };

    explicit Server(std::string reply, Then then = hangsUp, std::string requestEnd = "\r\n\r\n")
    {
        // The port stays zero, so the system picks a free one, and getsockname() below reads it
        // back for the URL.
        sockaddr_in address = {.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        bind(m_socket, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
        listen(m_socket, 1);
        m_url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/board?page=1";
        // The reply, its ending and the mode are captured by copy, because the thread outlives the
        // constructor's parameters.
        m_thread = std::thread([=, this] {
            m_client = accept(m_socket, nullptr, nullptr);
            // Reading byte by byte stops exactly at requestEnd. The default is the blank line
            // after the headers, so a test that wants a body has to pass the body's last
            // characters.
            for (char byte; !m_request.ends_with(requestEnd) && recv(m_client, &byte, 1, 0) == 1;)
                m_request += byte;
            ::send(m_client, reply.data(), reply.size(), MSG_NOSIGNAL);
            while (then == drips && ::send(m_client, "x", 1, MSG_NOSIGNAL) == 1)
                usleep(5000);
            if (then == hangsUp)
                shutdown(m_client, SHUT_RDWR);
        });
    }
    ~Server()
    {
        // The thread still uses both sockets, so it is joined before they are closed. A dripping
        // server's thread ends only when its client has hung up.
        getRequest();
        close(m_client);
        close(m_socket);
    }

    const std::string& getUrl() const { return m_url; }
    const std::string& getRequest()
    {
        // Wakes a thread still waiting in accept() when no client ever came; otherwise the join
        // would wait forever.
        shutdown(m_socket, SHUT_RDWR);
        if (m_thread.joinable())
            m_thread.join();
        return m_request;
    }

private:
    int m_socket = socket(AF_INET, SOCK_STREAM, 0);
    int m_client = -1;
    std::string m_url;
    std::string m_request;
    std::thread m_thread;
};

std::string reply(const std::string& status, const std::string& body)
{
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

struct Network : testing::Test {
    struct Heard {
        bool success;
        std::string body;
        std::string error;
    };

    // Gives up after 60,000 rounds of at least 1 ms, so a lost answer fails the test instead of
    // hanging it. The ten extra frames let a wrongly repeated answer show up in the count.
    template <class List>
    void waitForEntries(const List& list, std::size_t count)
    {
        for (int waited = 0; list.size() < count && waited < 60'000; ++waited) {
            usleep(1000);
            test.frames(1);
        }
        test.frames(10);
    }

    Heard ask(HttpRequest request)
    {
        std::vector<Heard> heard;
        request.onAnswer = [&](const HttpAnswer& answer) {
            EXPECT_EQ(std::this_thread::get_id(), gameThread);
            heard.push_back({answer.success, answer.body, answer.error});
        };
        http::send(std::move(request));
        waitForEntries(heard, 1);
        EXPECT_EQ(heard.size(), 1u);
        // at() throws on an empty list, so a missing answer ends the test here.
        return heard.at(0);
    }

    const std::thread::id gameThread = std::this_thread::get_id();
    // Declared before the stage that holds its address, and so destroyed after it.
    CurlNet net;
    TestStage test{{.machine = {.net = &net}}};
};

TEST_F(Network, OnlyAWholeAnswerWithAGoodStatusIsASuccess)
{
    // The fifth reply promises 100 bytes and sends 4: the part that came is handed over, but as a
    // failure. The redirect must not be followed to a local file, and the last server hangs up
    // without a byte.
    const struct {
        std::string reply;
        bool success;
        std::string body;
    } cases[] = {
        {reply("200 OK", "a\0b\0"s), true, "a\0b\0"s},
        {reply("204 No Content", ""), true, ""},
        {reply("404 Not Found", "gone"), false, "gone"},
        {reply("500 Oops", ""), false, ""},
        {"HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf", false, "half"},
        {"HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n", false, ""},
        {"", false, ""},
    };
    for (const auto& [sent, success, body] : cases) {
        Server server(sent);
        const Heard heard = ask({.url = server.getUrl()});
        EXPECT_EQ(heard.success, success) << sent;
        EXPECT_EQ(heard.body, body) << sent;
        EXPECT_EQ(heard.error.empty(), success) << sent;
        EXPECT_THAT(server.getRequest(), testing::StartsWith("GET /board?page=1 "));
    }
}

TEST_F(Network, APostArrivesByteForByte)
{
    // The zero byte would cut short a body handled as a C string. The closing "&end" tells the
    // server where to stop reading.
    const std::string body = "user=甜\0"s + std::string(2000, 'x') + "&end";
    Server server(reply("200 OK", "1"), Server::hangsUp, "&end");
    EXPECT_TRUE(ask({.url = server.getUrl(), .post = true, .body = body}).success);
    EXPECT_THAT(server.getRequest(), testing::StartsWith("POST "));
    EXPECT_TRUE(server.getRequest().ends_with("\r\n\r\n" + body));
    // libcurl adds an Accept header by itself unless it is told not to.
    EXPECT_THAT(server.getRequest(), Not(HasSubstr("Accept")));
}

TEST_F(Network, WhatReachesNoServerFailsToo)
{
    // The temporary server is gone at the end of this statement, so nothing listens on its port
    // any more.
    const std::string closedPort = Server("").getUrl();
    for (const std::string& url : {closedPort, ""s, "/leaderboard?date=1"s, "file:///etc/passwd"s}) {
        const Heard heard = ask({.url = url});
        EXPECT_FALSE(heard.success) << url;
        EXPECT_EQ(heard.body, "");
        EXPECT_NE(heard.error, "");
    }
}

TEST_F(Network, ASilentServerTimesOutAndHoldsNobodyUp)
{
    Server neverAnswers("", Server::fallsSilent);
    http::setTimeouts(600, 600);
    http::send({.url = neverAnswers.getUrl(), .onAnswer = [] { ADD_FAILURE(); }}); // still under way at the end

    http::setTimeouts(60, 0.2f);
    // One server sends nothing and the other stops after 4 of 100 promised bytes; both must run
    // into the 0.2 limit.
    for (const char* beginning : {"", "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf"}) {
        Server server(beginning, Server::fallsSilent);
        const Heard heard = ask({.url = server.getUrl(), .post = true});
        EXPECT_FALSE(heard.success);
        EXPECT_THAT(heard.error, HasSubstr("Timeout"));
    }
}

TEST_F(Network, AnAnswerWithoutEndIsAFailure)
{
    // 33 << 20 is 34,603,008 bytes. Status and Content-Length are in order, so the answer has to
    // fail for its size.
    Server flooding(reply("200 OK", std::string(33 << 20, 'x')));
    EXPECT_FALSE(ask({.url = flooding.getUrl()}).success);

    http::setTimeouts(60, 0.1f);
    // Without a Content-Length the body lasts until the server hangs up. A limit that began anew
    // with each byte would never run out here.
    Server dripping("HTTP/1.1 200 OK\r\n\r\n", Server::drips);
    EXPECT_FALSE(ask({.url = dripping.getUrl()}).success);
}

TEST_F(Network, TheGameTriesAgainAfterATimeOutAndGetsItsAnswer)
{
    Server silent("", Server::fallsSilent);
    Server answering(reply("200 OK", "a\0b"s));
    QzHttpClient* client = QzHttpClient::getInstance();
    std::vector<std::string> heard;
    // Runs inside the first request's failure callback, so the client must accept a new request
    // from there. The retry passes no success callback, yet its body is expected in the list: it
    // has to reach the one given with the first request.
    const auto tryAgain = [&] {
        heard.push_back("failed");
        client->HttpGet(
            answering.getUrl(), "Top", nullptr, [&] { heard.push_back("failed again"); }, 60);
    };
    client->HttpGet(
        silent.getUrl(), "Top", [&](const std::string& body) { heard.push_back(body); }, tryAgain, 1);
    waitForEntries(heard, 2);
    EXPECT_THAT(heard, testing::ElementsAre("failed", "a\0b"s));
}

} // namespace
