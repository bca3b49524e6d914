#pragma once
#include <memory>
#include <string>
#include <vector>

struct sqlite3;

// What the stand-in server keeps from start to start: each player's best score on each leaderboard, and the redeem
// codes that were spent. One thread at a time may use it. Every operation throws std::runtime_error when the file
// cannot be read or written.
class ServerRecords {
public:
    struct Entry {
        std::string user;
        int score = 0;
    };
    struct Standing {
        int rank = 0; // from 1; 0: not on the board
        int score = 0;
    };

    explicit ServerRecords(const std::string& file);

    // Of two equal scores, the one that was reached first stands higher.
    void keepBest(const std::string& board, const Entry& entry);
    Standing getStanding(const std::string& board, const std::string& user);
    std::vector<Entry> getTop(const std::string& board, int count);
    void remove(const std::string& user); // from all boards

    bool spendCode(const std::string& code); // false when it is spent already

private:
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> m_database;
};
