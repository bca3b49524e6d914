#pragma once
#include "engine/core/Object.h"
#include <string>

// The two leaderboards.
enum class DCLBType { dayChallenge = 0, endless = 1 };

// The client of the leaderboards on the game's own server. A player without a nickname is on neither.
class DayChallengeSer : public Object {
public:
    static DayChallengeSer* getInstance() { return service<DayChallengeSer>(); }
    DayChallengeSer();

    bool getUsernameActive() const { return !m_username.empty(); }

    static std::string getHttpReqBase(DCLBType type); // what all requests about that board begin with
    void uploadScore(int score, DCLBType type);       // once, and whatever the answer

private:
    std::string m_username;
};
