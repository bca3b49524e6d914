#pragma once
#include "engine/core/Object.h"
#include <map>
#include <string>
#include <vector>

namespace Json {
class Value;
}

// The two leaderboards: of today's best challenge scores, and of the highest floors reached in endless runs.
enum class DCLBType { dayChallenge = 0, endless = 1 };

// One line of a leaderboard.
struct DCUserLBData {
    std::string user = "-"; // the nickname
    int rank = 0;           // from 1; 0: not on the board
    int score = 0;

    bool operator==(const DCUserLBData&) const = default;
};

// The client of the leaderboards on the game's own server, and the keeper of the player's name there. A player
// without a nickname is on neither board. The results send scores through it, and DCDataManager fetches through it.
class DayChallengeSer : public Object {
public:
    static DayChallengeSer* getInstance() { return service<DayChallengeSer>(); }
    DayChallengeSer();

    // A user name is the nickname behind the time of its making, which keeps equal nicknames apart.
    bool getUsernameActive() const { return !m_username.empty(); }
    const std::string& getPlayerUsername() const { return m_username; }
    std::string getPlayerSourcUsername() const { return getScouceUsername(m_username); }
    std::string getUrlEncodeUsername() const;
    static std::string getScouceUsername(const std::string& username); // its nickname
    void createUsername(const std::string& nickname);                  // tells nobody, and sends nothing
    void removeUser();                                                 // the present one, from all boards

    void uploadScore(int score, DCLBType type); // once, and whatever the answer

    // The answer is written later, so the place must last as long as the process.
    void getPlayerLBData(DCUserLBData& entry, DCLBType type);
    void getTop100Leaderboard(std::vector<DCUserLBData>& list, DCLBType type); // a failure leaves it as it is

    // A board is locked while one of its fetches waits for an answer.
    bool isLocked(DCLBType type) { return m_openRequests[type] != 0; }
    int addLockCount(DCLBType type) { return ++m_openRequests[type]; }
    int subLockCount(DCLBType type) { return --m_openRequests[type]; }

    static std::string getHttpReqBase(DCLBType type);      // what all requests about that board begin with
    static Json::Value parseJson(const std::string& body); // null when it is none

private:
    std::string m_username;
    std::map<DCLBType, int> m_openRequests;
};

void uploadScoreWithPost(int score, DCLBType type); // under the present user name, even an empty one
