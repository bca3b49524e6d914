/*
 * Answers the game's web requests for scores and codes out of a database file. The constructor of
 * the server object registers one handler for each address, binds a port, starts a listening
 * thread and then writes the address into the settings. A request passes through route(), whose
 * wrapper turns exceptions into statuses, so the reading functions can break off a handler by
 * throwing a Refusal. Once listening, the records are used by handlers alone, which BoundedServer
 * runs one after the other.
 */
#include "host/server/LocalServer.h"
#include "engine/core/Log.h"
#include "engine/core/Unicode.h"
#include "host/Words.h"
#include "host/server/BoundedServer.h"
#include "host/server/ScoreKey.h"
#include "host/server/ServerRecords.h"
#include <fstream>
#include <future>
#include <json/json.h>

namespace {

using httplib::Request;
using httplib::Response;

constexpr const char* loopback = "127.0.0.1";
constexpr const char* recordsFile = "server.db";
constexpr const char* levelTable = "res/xml/guankias.xml";
constexpr int topListLength = 100;
constexpr std::size_t longestUser = 256; // bytes

// Thrown where a request is found wanting.
struct Refusal {
    int status;
};
constexpr Refusal malformed = {400};
constexpr Refusal forbidden = {403};
constexpr Refusal missing = {404};

// Checks that the text is a number, not its range; that is left to the caller.
int readNumber(const Request& request, const char* name)
{
    if (const std::optional<int> number = words::toNumber<int>(request.get_param_value(name)))
        return *number;
    throw malformed;
}

std::string readUser(const Request& request)
{
    std::string user = request.get_param_value("user");
    // The limit counts bytes, so a name in three-byte characters can have 85 of them. A name
    // without UTF-16 units is refused too: codeFor() would have nothing of it to mix in.
    if (user.size() > longestUser || toUtf16(user).empty())
        throw malformed;
    return user;
}

// States 0 and 1 are daily challenges, with a board for each day. The endless boards, 2 and 3, go on from day to day.
std::string readBoard(const Request& request)
{
    const int state = readNumber(request, "state");
    const std::string date = request.get_param_value("date");
    // std::size counts the closing zero, so a date must have 10 characters. The endless boards
    // need one as well, though it does not enter their name.
    if (state < 0 || state > 3 || date.size() != std::size("2020-07-29") - 1)
        throw malformed;
    // State 1 on 2020-07-29 gives "1 2020-07-29"; state 2 gives "2" on whatever day.
    return std::to_string(state) + (state < 2 ? ' ' + date : "");
}

void answerJson(Response& response, const Json::Value& value)
{
    response.set_content(Json::writeString(Json::StreamWriterBuilder(), value), "application/json");
}

// From "WELCOME:2, WINTER:4".
settings::Map readRedeemCodes(std::string_view text)
{
    settings::Map rewards;
    while (!text.empty()) {
        std::string_view item = words::take(text, ",");
        // Taking the code leaves the reward behind in item: "WELCOME:2" becomes "WELCOME" and "2".
        // The reward is checked as a number but kept as text, which redeem() sends unchanged. Of a
        // code listed twice, the later reward holds.
        const std::string code(words::trim(words::take(item, ":")));
        if (!code.empty() && words::toNumber<int>(words::trim(item)))
            rewards[code] = words::trim(item);
        else
            writeLog("The setting server.redeem_codes holds something that is no CODE:REWARD; it is left out.");
    }
    return rewards;
}

class HttpServer final : public LocalServer {
public:
    // Throws std::runtime_error when the database or the port fails. The address is written last,
    // so a failed start leaves server_host as it was, though the secrets may be filled in by then.
    HttpServer(settings::Map& settings, const std::string& dataFolder, const std::string& assetFolder)
        : m_key(settings), m_rewardsByCode(readRedeemCodes(settings["server.redeem_codes"])),
          m_levelTable(assetFolder + levelTable), m_records(dataFolder + recordsFile)
    {
        m_http.Post("/leaderboard", route(&HttpServer::takeScore));
        m_http.Get("/leaderboard", route(&HttpServer::askLeaderboard));
        m_http.Get("/common", route(&HttpServer::redeem));
        m_http.Get("/download", route(&HttpServer::sendLevelTable));

        m_http.set_socket_options([](socket_t) {}); // the library's own would share the port with another game

        const int port = m_http.bind_to_any_port(loopback);
        if (port < 0)
            throw std::runtime_error("no port to listen on");
        m_listening = std::async(std::launch::async, [this] { m_http.listen_after_bind(); });
        // The second condition ends the wait when listening has failed and its thread is already
        // done; is_running() alone would then never turn true.
        while (!m_http.is_running() &&
               m_listening.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready) {
        } // until then it would not hear stop()
        settings["server_host"] = loopback;
        settings["server_port"] = std::to_string(port);
    }

    // stop() makes listen_after_bind() return. After that the members go in reverse order: the
    // future waits for the listening thread before m_http and m_records, which it still uses, are
    // destroyed.
    ~HttpServer() override { m_http.stop(); }

private:
    // A Refusal is no std::exception, hence the two catches. A handler that returns without
    // setting a status leaves it to the library, which answers 200.
    httplib::Server::Handler route(void (HttpServer::*handler)(const Request&, Response&))
    {
        return [this, handler](const Request& request, Response& response) {
            try {
                (this->*handler)(request, response);
            } catch (const Refusal& refusal) {
                response.status = refusal.status;
            } catch (const std::runtime_error&) { // of the records
                response.status = 500;
            }
        };
    }

    void takeScore(const Request& request, Response&)
    {
        if (readNumber(request, "type") != 2)
            throw malformed;
        const ServerRecords::Entry entry = {readUser(request), readNumber(request, "score")};
        // The code is checked before anything is written. A score that is no better than the kept
        // one is still answered as a success, and keepBest() leaves the table alone.
        if (readNumber(request, "code") != m_key.codeFor(entry.user, entry.score))
            throw forbidden;
        m_records.keepBest(readBoard(request), entry);
    }

    void askLeaderboard(const Request& request, Response& response)
    {
        const std::string type = request.get_param_value("type");
        if (type == "3")
            answerJson(response, getOwnEntry(readBoard(request), readUser(request)));
        else if (type == "4")
            answerJson(response, getTopList(readBoard(request)));
        else if (type == m_key.getRemovalCode())
            m_records.remove(readUser(request));
        else
            throw forbidden;
    }

    Json::Value getOwnEntry(const std::string& board, const std::string& user)
    {
        // A user who is not on the board gets rank 0 and score 0, not an error.
        const auto [rank, score] = m_records.getStanding(board, user);
        Json::Value entry;
        entry["rank"] = rank;
        entry["score"] = score;
        return entry;
    }

    Json::Value getTopList(const std::string& board)
    {
        // Made an array at once, so that an empty board is sent as [] and not as null.
        Json::Value list(Json::arrayValue);
        for (const auto& [user, score] : m_records.getTop(board, topListLength)) {
            // The appended null turns into an object with its first key.
            Json::Value& entry = list.append({});
            entry["user"] = user;
            entry["score"] = score;
        }
        return list;
    }

    void redeem(const Request& request, Response& response)
    {
        if (readNumber(request, "type") != 11)
            throw malformed;
        const auto found = m_rewardsByCode.find(request.get_param_value("rcode"));
        // The order matters: an unknown code is never written to the spent ones. With "WELCOME:2",
        // the first request gets "2" and a later one "0".
        const bool good = found != m_rewardsByCode.end() && m_records.spendCode(found->first);
        response.set_content(good ? found->second : "0", "text/plain");
    }

    // The name that is asked for is never looked at, so it cannot lead to another file.
    void sendLevelTable(const Request&, Response& response)
    {
        // Opened anew for each request, so a changed table is served without a restart.
        std::ifstream file(m_levelTable, std::ios::binary);
        if (!file)
            throw missing;
        response.set_content(std::string(std::istreambuf_iterator<char>(file), {}), "text/xml");
    }

    const ScoreKey m_key;
    const settings::Map m_rewardsByCode;
    const std::string m_levelTable;
    // Declared before m_http, and so destroyed after it, when no handler can reach the records any
    // more.
    ServerRecords m_records;
    BoundedServer m_http;
    std::future<void> m_listening; // its end waits for the threads, so it stands last
};

} // namespace

std::unique_ptr<LocalServer> LocalServer::start(settings::Map& settings, const std::string& dataFolder,
                                                const std::string& assetFolder)
{
    // An empty server_host counts as no server. find() is used because operator[] would add the
    // setting.
    if (const auto host = settings.find("server_host"); host != settings.end() && !host->second.empty())
        return nullptr;
    try {
        return std::make_unique<HttpServer>(settings, dataFolder, assetFolder);
    } catch (const std::runtime_error& failure) {
        writeLog("No leaderboards: the local server cannot start with %s%s (%s).", dataFolder.c_str(), recordsFile,
                 failure.what());
        return nullptr;
    }
}
