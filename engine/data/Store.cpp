/*
 * Keeps keys and values in memory and mirrors changes into an SQLite file. Opening checks the file
 * and reads it whole; a damaged one is renamed and a new one begun, and if no file can be used the
 * store goes on in memory alone. A change marks its key as unsaved, and save() writes the marked
 * keys in one transaction, unless a caller's transaction is still open. Keys that fail to be
 * written stay marked for the next attempt.
 */
#include "engine/data/Store.h"
#include "engine/app/Host.h"
#include "engine/core/Log.h"
#include <cstdio>
#include <memory>
#include <set>
#include <sqlite3.h>
#include <unistd.h>

namespace {

struct Close {
    void operator()(sqlite3* database) const { sqlite3_close(database); }
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
};
using Database = std::unique_ptr<sqlite3, Close>;
using Statement = std::unique_ptr<sqlite3_stmt, Close>;

// A commit only appends to the write-ahead log, which a kill cannot undo. Folding the log into the file
// waits for the disk, so that is left to the end or the next start, unless the log grows very long.
constexpr const char* openingScript = "PRAGMA journal_mode = WAL;"
                                      "PRAGMA synchronous = NORMAL;"
                                      "PRAGMA wal_autocheckpoint = 20000;"
                                      "CREATE TABLE IF NOT EXISTS store (key BLOB PRIMARY KEY, value BLOB NOT NULL);"
                                      "BEGIN IMMEDIATE; COMMIT;" // fails while another program holds a lock
                                      "PRAGMA wal_checkpoint(TRUNCATE);";

std::string column(const Statement& row, int index)
{
    // SQLite answers null for a blob of no length, which is an empty text here.
    const auto* bytes = static_cast<const char*>(sqlite3_column_blob(row.get(), index));
    return bytes ? std::string(bytes, sqlite3_column_bytes(row.get(), index)) : "";
}

// SQLITE_ERROR counts because the script or a query fails with it when the table has another
// shape. A locked or read-only file is not damage and stays in place.
bool isDamage(int result) { return result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR; }

// Renames a file and its log to the first free "NAME.damaged-N", and answers that name.
std::string keepAside(const std::string& file)
{
    std::string aside;
    int number = 0;
    do
        aside = file + ".damaged-" + std::to_string(++number);
    while (access(aside.c_str(), F_OK) == 0);
    // The log may hold commits that the file lacks, and SQLite looks for it under the file's name,
    // so they must move together. Those that don't exist are passed over.
    for (const char* ending : {"", "-wal", "-shm"})
        std::rename((file + ending).c_str(), (aside + ending).c_str());
    return aside;
}

// All values lie in memory, so that reading costs nothing; the file follows every change.
class Store : public Object {
public:
    Store()
    {
        // Without a file name the store lives in memory and reports no trouble.
        if (m_file.empty())
            return;
        int result = open();
        if (isDamage(result)) {
            // Closes the file before it is renamed.
            abandon();
            m_damagedCopy = keepAside(m_file);
            writeLog("The saved data in %s is damaged (%s). It is kept as %s; a new one is begun.", m_file.c_str(),
                     sqlite3_errstr(result), m_damagedCopy.c_str());
            result = open();
        }
        if (result != SQLITE_OK) {
            // Also drops the database when the second attempt fails, so that save() no longer
            // tries to write.
            abandon();
            noteTrouble("Cannot open", sqlite3_errstr(result));
        }
    }

    const std::string* find(std::string_view key) const
    {
        const auto entry = m_values.find(key);
        return entry == m_values.end() ? nullptr : &entry->second;
    }

    void set(std::string_view key, std::string_view value)
    {
        // An equal value marks nothing, but the save below still retries what failed earlier.
        if (const std::string* old = find(key); !old || *old != value) {
            m_values[std::string(key)] = value;
            m_unsaved.emplace(key);
        }
        save();
    }

    void beginTransaction() { ++m_transactions; }
    void endTransaction()
    {
        // Transactions nest: going from 2 to 1 writes nothing, and going to 0 writes the changes
        // together.
        --m_transactions;
        save();
    }

    // What cannot be written now, as on a full disk, goes with the next change or the next call.
    void save()
    {
        if (m_transactions > 0 || m_unsaved.empty())
            return;
        if (m_database) {
            bool written = run("BEGIN IMMEDIATE") == SQLITE_OK;
            // After the first failure the remaining keys are skipped, since the transaction is
            // rolled back anyway.
            for (const std::string& key : m_unsaved)
                written = written && put(key);
            if (!written || run("COMMIT") != SQLITE_OK) {
                // The message must be read before the rollback, which would replace it.
                noteTrouble("Cannot save to", sqlite3_errmsg(m_database.get()));
                run("ROLLBACK");
                // Leaves the keys marked, so the next save writes them again.
                return;
            }
            m_trouble.clear();
        }
        // Reached without a database too, so that the marks don't pile up when there is nowhere to
        // write.
        m_unsaved.clear();
    }

    void foldLog()
    {
        if (m_database)
            run("PRAGMA wal_checkpoint(TRUNCATE)");
    }

    const std::string& getTrouble() const { return m_trouble; }
    const std::string& getDamagedCopy() const { return m_damagedCopy; }

private:
    void noteTrouble(const std::string& what, const char* why)
    {
        m_trouble = what + ' ' + m_file + ": " + why;
        writeLog("%s", m_trouble.c_str());
    }

    int run(const char* script) { return sqlite3_exec(m_database.get(), script, nullptr, nullptr, nullptr); }

    int prepare(Statement& statement, const char* text)
    {
        sqlite3_stmt* prepared = nullptr;
        const int result = sqlite3_prepare_v2(m_database.get(), text, -1, &prepared, nullptr);
        // On failure this is null, and resetting to null is harmless.
        statement.reset(prepared);
        return result;
    }

    // Answers the first failure as an SQLite code, or SQLITE_OK once the values are loaded and the
    // writing statement is ready. On failure the caller has to clean up with abandon().
    int open()
    {
        sqlite3* opened = nullptr;
        const int result = sqlite3_open(m_file.c_str(), &opened);
        // SQLite usually hands out a connection even when opening fails, so it is owned before the
        // result is looked at.
        m_database.reset(opened);
        if (result != SQLITE_OK)
            return result;
        // SQLite falls back to reading alone and still reports success, so it has to be asked.
        if (sqlite3_db_readonly(opened, "main")) // as another user's file is
            return SQLITE_READONLY;
        // Waits up to a second for another program's lock before giving up.
        sqlite3_busy_timeout(opened, 1000);
        if (const int failure = run(openingScript))
            return failure;
        if (const int failure = check())
            return failure;
        if (const int failure = readAll())
            return failure;
        return prepare(m_put, "REPLACE INTO store VALUES (?, ?)");
    }

    int check()
    {
        Statement verdict;
        // Stops at the first fault. A sound file gives a single row that says "ok".
        if (const int failure = prepare(verdict, "PRAGMA integrity_check(1)"))
            return failure;
        if (const int result = sqlite3_step(verdict.get()); result != SQLITE_ROW)
            return result;
        return column(verdict, 0) == "ok" ? SQLITE_OK : SQLITE_CORRUPT;
    }

    int readAll()
    {
        Statement rows;
        if (const int failure = prepare(rows, "SELECT key, value FROM store"))
            return failure;
        int result;
        while ((result = sqlite3_step(rows.get())) == SQLITE_ROW)
            m_values.emplace(column(rows, 0), column(rows, 1));
        // The loop also ends on errors, so anything but SQLITE_DONE is passed on as a failure.
        return result == SQLITE_DONE ? SQLITE_OK : result;
    }

    // Lets go of the file and leaves it as it is, for whoever may try to repair it.
    void abandon()
    {
        // Closing the last connection would otherwise fold the log into the file and delete it.
        if (m_database)
            sqlite3_db_config(m_database.get(), SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
        // The statement goes first, because sqlite3_close() refuses while one is still open.
        m_put.reset();
        m_database.reset();
        // Values read before the failure must not mix with those of a new file.
        m_values.clear();
    }

    bool put(const std::string& key)
    {
        // Marked keys have a value, as set() stores it before marking and nothing removes it
        // later.
        const std::string& value = *find(key);
        // A statement that has been stepped must be reset before new values can be bound.
        sqlite3_reset(m_put.get());
        sqlite3_bind_blob64(m_put.get(), 1, key.data(), key.size(), SQLITE_TRANSIENT);
        // An empty string still has a non-null address, so it is bound as an empty blob and not as
        // NULL, which the table forbids.
        sqlite3_bind_blob64(m_put.get(), 2, value.data(), value.size(), SQLITE_TRANSIENT);
        return sqlite3_step(m_put.get()) == SQLITE_DONE;
    }

    const std::string m_file = host::setup().storeFile;
    Database m_database; // none: the values live in memory only
    // Declared after the database so that it is destroyed before it.
    Statement m_put;
    TextMap<std::string> m_values;
    std::set<std::string> m_unsaved;
    int m_transactions = 0;
    std::string m_trouble;
    std::string m_damagedCopy;
};

} // namespace

// Answers a copy, so later changes to the store don't affect it. A stored empty text counts as a
// value and doesn't give way to the alternative.
std::string store::getText(std::string_view key, std::string_view otherwise)
{
    const std::string* value = service<Store>()->find(key);
    return value ? *value : std::string(otherwise);
}

void store::setText(std::string_view key, std::string_view text) { service<Store>()->set(key, text); }

std::optional<std::vector<std::uint8_t>> store::getBytes(std::string_view key)
{
    const std::string* value = service<Store>()->find(key);
    // Tells a missing key from one that holds no bytes.
    if (!value)
        return std::nullopt;
    return std::vector<std::uint8_t>(value->begin(), value->end());
}

void store::setBytes(std::string_view key, std::span<const std::uint8_t> bytes)
{
    service<Store>()->set(key, std::string(bytes.begin(), bytes.end()));
}

store::Transaction::Transaction() { service<Store>()->beginTransaction(); }

store::Transaction::~Transaction() { service<Store>()->endTransaction(); }

const std::string& host::getStoreTrouble() { return service<Store>()->getTrouble(); }

const std::string& host::getDamagedStore() { return service<Store>()->getDamagedCopy(); }

// Makes a last attempt at unsaved changes, then folds the log into the file. While a transaction
// is open the save does nothing.
void host::settleStore()
{
    service<Store>()->save();
    service<Store>()->foldLog();
}
