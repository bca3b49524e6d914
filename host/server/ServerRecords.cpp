/*
 * Keeps scores and spent codes in an SQLite file. Each operation builds a Query, which prepares
 * its statement and binds the parameters, and runs it with step(); before the step nothing is read
 * from the tables or written to them. Failures of these calls pass through check(), which throws
 * the database's message.
 */
#include "host/server/ServerRecords.h"
#include "host/Owned.h"
#include <sqlite3.h>
#include <stdexcept>

namespace {

// One statement with its parameters bound: nothing that a request says becomes part of the text.
class Query {
public:
    // Binds the parameters from left to right to places 1, 2 and so on. If a bind throws,
    // m_statement already owns the statement and releases it.
    template <class... Parameters>
    Query(sqlite3* database, const char* text, const Parameters&... parameters) : m_database(database)
    {
        sqlite3_stmt* prepared = nullptr;
        check(sqlite3_prepare_v2(database, text, -1, &prepared, nullptr));
        m_statement.reset(prepared);
        [[maybe_unused]] int place = 0;
        (check(bind(++place, parameters)), ...);
    }

    // A query moves on by one row per call; a statement that writes is carried out whole by a
    // single call.
    bool step() { return check(sqlite3_step(m_statement.get())) == SQLITE_ROW; } // answers whether there is a row

    int number(int column) const { return sqlite3_column_int(m_statement.get(), column); }

    std::string text(int column) const
    {
        // The text must be fetched before its size, as the fetch may convert the value. The copy
        // is needed because the next step() invalidates the pointer.
        const unsigned char* first = sqlite3_column_text(m_statement.get(), column);
        return {first, first + sqlite3_column_bytes(m_statement.get(), column)};
    }

private:
    int bind(int place, int number) { return sqlite3_bind_int(m_statement.get(), place, number); }

    int bind(int place, const std::string& text)
    {
        // SQLITE_TRANSIENT makes SQLite copy the bytes, so the string need not live until step().
        return sqlite3_bind_text(m_statement.get(), place, text.data(), int(text.size()), SQLITE_TRANSIENT);
    }

    int check(int result) const
    {
        if (result != SQLITE_OK && result != SQLITE_ROW && result != SQLITE_DONE)
            throw std::runtime_error(sqlite3_errmsg(m_database));
        return result;
    }

    // Not owned; a Query must end before the database is closed.
    sqlite3* m_database;
    Owned<sqlite3_stmt, sqlite3_finalize> m_statement;
};

// A row's turn is above those of all rows that were written before it.
constexpr const char* tables[] = {
    "CREATE TABLE IF NOT EXISTS scores (turn INTEGER PRIMARY KEY, board TEXT NOT NULL, user TEXT NOT NULL,"
    " score INTEGER NOT NULL, UNIQUE (board, user))",
    "CREATE TABLE IF NOT EXISTS spent_codes (code TEXT PRIMARY KEY)",
};

} // namespace

ServerRecords::ServerRecords(const std::string& file) : m_database(nullptr, sqlite3_close)
{
    sqlite3* opened = nullptr;
    const int result = sqlite3_open(file.c_str(), &opened);
    // SQLite can hand out a handle even when opening fails, so it is owned before the result is
    // looked at.
    m_database.reset(opened);
    if (result != SQLITE_OK)
        throw std::runtime_error(sqlite3_errstr(result));
    for (const char* table : tables)
        Query(opened, table).step();
}

// The UNIQUE pair makes REPLACE delete the player's old row and write one with a new turn. With 50
// on the board, another 50 changes nothing and keeps its turn; a 60 is written anew and ranks
// behind a 60 that was there before.
void ServerRecords::keepBest(const std::string& board, const Entry& entry)
{
    Query(m_database.get(),
          "REPLACE INTO scores (board, user, score) SELECT ?1, ?2, ?3"
          " WHERE NOT EXISTS (SELECT 1 FROM scores WHERE board = ?1 AND user = ?2 AND score >= ?3)",
          board, entry.user, entry.score)
        .step();
}

ServerRecords::Standing ServerRecords::getStanding(const std::string& board, const std::string& user)
{
    // The inner query numbers the whole board before the user is picked; the other way round,
    // everyone would be first. Scores of 90, 70 and 70 get places 1, 2 and 3, the older 70 ahead.
    Query query(m_database.get(),
                "SELECT place, score FROM (SELECT user, score, ROW_NUMBER() OVER (ORDER BY score DESC, turn) AS place"
                " FROM scores WHERE board = ?) WHERE user = ?",
                board, user);
    return query.step() ? Standing{query.number(0), query.number(1)} : Standing{};
}

std::vector<ServerRecords::Entry> ServerRecords::getTop(const std::string& board, int count)
{
    // Sorted as in getStanding(), so a position in this list agrees with the rank given there.
    Query query(m_database.get(), "SELECT user, score FROM scores WHERE board = ? ORDER BY score DESC, turn LIMIT ?",
                board, count);
    std::vector<Entry> entries;
    while (query.step())
        entries.push_back({query.text(0), query.number(1)});
    return entries;
}

void ServerRecords::remove(const std::string& user)
{
    Query(m_database.get(), "DELETE FROM scores WHERE user = ?", user).step();
}

bool ServerRecords::spendCode(const std::string& code)
{
    Query(m_database.get(), "INSERT OR IGNORE INTO spent_codes VALUES (?)", code).step();
    // An ignored insert changes 0 rows, a new code 1. No other statement may come between, since
    // the count is that of the latest one.
    return sqlite3_changes(m_database.get()) == 1;
}
