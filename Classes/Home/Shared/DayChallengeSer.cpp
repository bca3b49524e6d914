/*
 * Talks to the leaderboard server and keeps the player's name. Both reading calls go through
 * fetch, which locks the board, sends the request, and has the parsed answer written through a
 * reference into the caller's storage before it unlocks the board. Names go to the server with a
 * time prefix, which getScouceUsername takes off again. Answers are read through memberOf and its
 * helpers, so malformed data ends up as zeros, empty texts or an empty list.
 */
#include "Classes/Home/Shared/DayChallengeSer.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Home/Shared/DCDataManager.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzHttpClient.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/QzTimeUtil.h"
#include "engine/app/Window.h"
#include "engine/core/Log.h"
#include "engine/core/Unicode.h"
#include <json/json.h>

namespace {

constexpr const char* usernameKey = "UsernameKey3";
constexpr const char* removalSetting = "score.removal_code";
constexpr std::string_view nameSeparator = "__";
constexpr int timeOutSeconds = 5;
constexpr std::size_t mostEntries = 102;
constexpr int longestName = 64;                // characters
constexpr std::size_t longestAnswer = 2 << 20; // bytes; reading more would hold up the game for seconds

// Anybody on the way may have written the answer: what has the wrong type or range counts as missing.
const Json::Value& memberOf(const Json::Value& object, const char* name)
{
    // JsonCpp throws when an array or a number is asked for a member by name, hence the test
    // first.
    return object.isObject() ? object[name] : Json::Value::nullSingleton();
}

int readInt(const Json::Value& object, const char* name)
{
    const Json::Value& member = memberOf(object, name);
    // isInt also checks the range: 4 and 4.0 give 4, while 4.5, "4" or a number too large for an
    // int give 0.
    return member.isInt() ? member.asInt() : 0;
}

std::string readText(const Json::Value& object, const char* name)
{
    const Json::Value& member = memberOf(object, name);
    return member.isString() ? member.asString() : "";
}

bool isPrintable(char32_t character)
{
    const bool control = character < 0x20 || (character >= 0x7F && character < 0xA0);
    const bool lineBreak = character == 0x2028 || character == 0x2029;
    return !control && !lineBreak && character != brokenCharacter;
}

// Other players choose their names, and none may cover the board.
std::string asOneShortLine(std::string_view name)
{
    std::string line;
    for (int length = 0; !name.empty() && length < longestName;) {
        // takeCharacter shortens name from the front, so end - name.size() is where the next
        // character begins: a 3-byte character out of 10 bytes leaves 7, and end - 7 is start + 3.
        // Characters that are dropped do not count towards longestName.
        const char* start = name.data();
        const char* const end = start + name.size();
        if (isPrintable(takeCharacter(name))) {
            line.append(start, end - name.size());
            ++length;
        }
    }
    return line;
}

std::vector<DCUserLBData> readTopList(const Json::Value& answer)
{
    std::vector<DCUserLBData> list;
    if (!answer.isArray())
        return list;
    for (const Json::Value& entry : answer) {
        // The rank is the place in the answer, from 1, so the server's order decides; an entry
        // without a usable name or score still takes a rank.
        list.push_back({asOneShortLine(DayChallengeSer::getScouceUsername(readText(entry, "user"))),
                        int(list.size()) + 1, readInt(entry, "score")});
        if (list.size() == mostEntries)
            break;
    }
    return list;
}

void logFailure() { LogUtil::log("##httpget error"); }

// Keeps the board locked until one of the two functions has run.
void fetch(DCLBType type, const char* kind, const std::string& query, Function<void(const Json::Value&)> onAnswer,
           Function<void()> onFailure)
{
    DayChallengeSer* client = DayChallengeSer::getInstance();
    // The data is written before the lock is released, so whoever waits for the lock finds it
    // complete.
    const auto succeed = [=](const std::string& body) {
        onAnswer(DayChallengeSer::parseJson(body));
        client->subLockCount(type);
    };
    const auto fail = [=] {
        logFailure();
        onFailure();
        client->subLockCount(type);
    };
    // Comes before the request, so that the lock is already counted when an answer arrives.
    client->addLockCount(type);
    QzHttpClient::getInstance()->HttpGet(DayChallengeSer::getHttpReqBase(type) + query,
                                         kind + std::to_string(int(type)), succeed, fail, timeOutSeconds);
}

} // namespace

DayChallengeSer::DayChallengeSer() : m_username(LocalDataSer::getInstance()->getStringValue(usernameKey)) {}

std::string DayChallengeSer::getUrlEncodeUsername() const { return QzStringUtil::UrlEncode(m_username); }

std::string DayChallengeSer::getScouceUsername(const std::string& username)
{
    // Cuts at the first separator, so "1700000000000__Ann__B" gives "Ann__B"; a name without one
    // comes back whole.
    const std::size_t separator = username.find(nameSeparator);
    return separator == username.npos ? username : username.substr(separator + nameSeparator.size());
}

void DayChallengeSer::createUsername(const std::string& nickname)
{
    // The milliseconds in front keep apart players who choose the same nickname at different
    // times.
    m_username = std::to_string(QzTimeUtil::getCurrentMilliSecond()).append(nameSeparator).append(nickname);
    LocalDataSer::getInstance()->setStringValue(usernameKey, m_username);

    DCDataManager* cache = DCDataManager::getInstance();
    // Puts the new name into the cache without a fetch; rank and score stay as they were.
    for (const DCLBType type : {DCLBType::dayChallenge, DCLBType::endless}) {
        DCUserLBData entry = cache->getPlayerLBData(type);
        entry.user = nickname;
        cache->setPlayerLBData(type, entry);
    }
}

// The code lets its holder remove anybody, so neither it nor this address is ever logged.
void DayChallengeSer::removeUser()
{
    // The request names the user held now, so it must be sent before createUsername replaces that
    // name.
    const std::string_view code = window::setting(removalSetting);
    if (code.empty()) {
        writeLog("The setting %s is missing; the old name stays on the leaderboards", removalSetting);
        return;
    }
    QzHttpClient::getInstance()->HttpGet(
        GlobalHelper::getHttpReqBase() + "/leaderboard?type=" + QzStringUtil::UrlEncode(code) +
            "&user=" + getUrlEncodeUsername(),
        "RemoveUser", [](const std::string& body) { LogUtil::log("##httpget——resultStr:%s", body.c_str()); },
        [] { logFailure(); }, timeOutSeconds);
}

void DayChallengeSer::uploadScore(int score, DCLBType type)
{
    if (getUsernameActive())
        uploadScoreWithPost(score, type);
}

void uploadScoreWithPost(int score, DCLBType type)
{
    const DayChallengeSer* client = DayChallengeSer::getInstance();
    const std::string body =
        QzStringUtil::format("type=2&user=%s&score=%d&code=%d", client->getUrlEncodeUsername().c_str(), score,
                             QzStringUtil::createCodeForScore(client->getPlayerUsername(), score));
    QzHttpClient::getInstance()->HttpPost(DayChallengeSer::getHttpReqBase(type), body, "UploadScore");
}

void DayChallengeSer::getPlayerLBData(DCUserLBData& entry, DCLBType type)
{
    // The entry must outlive the request, as the lambda keeps a reference to it. A failure fills
    // it with the player's name, rank 0 and score 0.
    const auto fill = [this, &entry](const Json::Value& answer) {
        entry = {getPlayerSourcUsername(), readInt(answer, "rank"), readInt(answer, "score")};
    };
    fetch(type, "PlayerLBData", "&type=3&user=" + getUrlEncodeUsername(), fill, [fill] { fill({}); });
}

void DayChallengeSer::getTop100Leaderboard(std::vector<DCUserLBData>& list, DCLBType type)
{
    fetch(type, "Top100", "&type=4", [&list](const Json::Value& answer) { list = readTopList(answer); }, {});
}

// Brastow's players have boards of their own.
std::string DayChallengeSer::getHttpReqBase(DCLBType type)
{
    // The day challenge starts from 0 and endless from 2, plus 1 where isBrastow is false, so the
    // values run from 0 to 3. The day is read anew for each request, and further parameters are
    // appended with '&'.
    const int state = (type == DCLBType::endless ? 2 : 0) + (GameDefineData::isBrastow() ? 0 : 1);
    return QzStringUtil::format("%s/leaderboard?date=%s&state=%d", GlobalHelper::getHttpReqBase().c_str(),
                                DailyDataManager::getInstance()->getCurrentDayString().c_str(), state);
}

Json::Value DayChallengeSer::parseJson(const std::string& body)
{
    if (body.size() > longestAnswer)
        return {};
    const std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
    try {
        // Returned only if the parse succeeds; otherwise a half-filled value is dropped and null
        // comes back, in which memberOf finds no members.
        Json::Value value;
        if (reader->parse(body.data(), body.data() + body.size(), &value, nullptr))
            return value;
    } catch (const Json::Exception&) { // the reader's way to refuse brackets that nest too deep
    }
    return {};
}
