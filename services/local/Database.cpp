#include "services/local/Database.h"

#include "platform/base/Text.h"

#include <sqlite3.h>

#include <filesystem>

namespace ZUB
{
namespace
{

constexpr int k_busyTimeout = 5000; // ms

DatabaseFault FaultOf(int code)
{
    switch (code)
    {
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
        return DatabaseFault::Busy;
    case SQLITE_FULL:
    case SQLITE_IOERR:
    case SQLITE_NOMEM:
    case SQLITE_CANTOPEN: // for example, because there are no free file handles
        return DatabaseFault::NoRoom;
    case SQLITE_CORRUPT:
    case SQLITE_NOTADB:
        return DatabaseFault::Damage;
    default:
        return DatabaseFault::Permanent;
    }
}

[[noreturn]] void Throw(sqlite3* connection)
{
    throw DatabaseError(sqlite3_errmsg(connection), FaultOf(sqlite3_errcode(connection)));
}

} // namespace

Rows::~Rows()
{
    if (!_statement)
        return;
    sqlite3_reset(_statement);
    sqlite3_clear_bindings(_statement);
}

bool Rows::Next()
{
    const int result = sqlite3_step(_statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE)
        Throw(sqlite3_db_handle(_statement));
    return result == SQLITE_ROW;
}

std::int64_t Rows::Number(int column) const { return sqlite3_column_int64(_statement, column); }

std::string Rows::Text(int column) const
{
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(_statement, column));
    return {text ? text : "", static_cast<std::size_t>(sqlite3_column_bytes(_statement, column))};
}

std::optional<std::int64_t> Rows::OptionalNumber(int column) const
{
    if (sqlite3_column_type(_statement, column) == SQLITE_NULL)
        return std::nullopt;
    return Number(column);
}

std::optional<std::string> Rows::OptionalText(int column) const
{
    if (sqlite3_column_type(_statement, column) == SQLITE_NULL)
        return std::nullopt;
    return Text(column);
}

void Database::Close::operator()(sqlite3* connection) const { sqlite3_close(connection); }
void Database::Close::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

Database::Database(const std::string& path, const DatabaseSchema& schema)
{
    try
    {
        if (const auto folder = std::filesystem::path(path).parent_path(); !folder.empty())
            std::filesystem::create_directories(folder);

        sqlite3* connection = nullptr;
        const int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
        const int result = sqlite3_open_v2(path.c_str(), &connection, flags, nullptr);
        _connection.reset(connection);
        if (result != SQLITE_OK)
            Throw(connection);
        Open(schema);
    }
    catch (const DatabaseError& error)
    {
        throw DatabaseError(Platform::Format("Can't use {0}: {1}", path, error.what()), error.Fault());
    }
    catch (const std::filesystem::filesystem_error& error)
    {
        throw DatabaseError(
            Platform::Format("Can't use {0}: {1}", path, error.code().message()), DatabaseFault::Permanent);
    }
}

// Checks that the file belongs to this program before writing anything.
void Database::Open(const DatabaseSchema& schema)
{
    if (sqlite3_db_readonly(_connection.get(), "main") == 1)
        throw DatabaseError("it can only be read", DatabaseFault::Permanent);
    sqlite3_busy_timeout(_connection.get(), k_busyTimeout);
    CheckIdentity(schema);

    // With a write-ahead log, a commit costs one write to the disk.
    SwitchToLog();
    Run("PRAGMA synchronous = FULL");
    Upgrade(schema); // may replace tables, so foreign keys aren't enforced yet
    Run("PRAGMA foreign_keys = ON");
}

// Upgrades the tables to the current version, or creates them in a new file.
void Database::Upgrade(const DatabaseSchema& schema)
{
    if (CheckVersion(schema) == schema.version)
        return;
    Transaction transaction(*this);
    const auto version = CheckVersion(schema); // another process may have upgraded the file meanwhile
    if (version == 0)
        Execute(schema.tables);
    else
        for (auto i = version; i < schema.version; ++i)
            Execute(schema.upgrades[static_cast<std::size_t>(i - 1)]);
    Execute(Platform::Format(
        "PRAGMA application_id = {0}; PRAGMA user_version = {1}", schema.applicationId, schema.version));
    transaction.Commit();
}

void Database::Execute(const std::string& statements)
{
    if (sqlite3_exec(_connection.get(), statements.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK)
        Throw(_connection.get());
}

// Retries, because SQLite's busy timeout has no effect here when several processes open a new file at once.
void Database::SwitchToLog()
{
    for (int waited = 0;; ++waited)
    {
        try
        {
            Run("PRAGMA journal_mode = WAL");
            return;
        }
        catch (const DatabaseError& error)
        {
            if (error.Fault() != DatabaseFault::Busy || waited >= k_busyTimeout)
                throw;
            sqlite3_sleep(1);
        }
    }
}

// The file's version, 0 for a new one.
std::int64_t Database::CheckVersion(const DatabaseSchema& schema)
{
    const auto version = Value("PRAGMA user_version");
    if (version < 0)
        throw DatabaseError("it is damaged: it has a negative version", DatabaseFault::Damage);
    if (version > schema.version)
        throw DatabaseError("it was written by a newer version of the game", DatabaseFault::Permanent);
    if (version > 0 && version < schema.version && std::ssize(schema.upgrades) != schema.version - 1)
        throw DatabaseError(
            Platform::Format("there is no upgrade from its version {0} to {1}", version, schema.version),
            DatabaseFault::Permanent);
    return version;
}

void Database::CheckIdentity(const DatabaseSchema& schema)
{
    if (Value("PRAGMA user_version") == 0 && Value("SELECT COUNT(*) FROM sqlite_schema") == 0)
        return; // a new file
    if (Value("PRAGMA application_id") != schema.applicationId)
        throw DatabaseError("it belongs to another program", DatabaseFault::Permanent);
    CheckVersion(schema);

    auto faults = Query("PRAGMA quick_check(1)");
    if (!faults.Next() || faults.Text(0) != "ok")
        throw DatabaseError("it is damaged: " + faults.Text(0), DatabaseFault::Damage);
}

void Database::CopyTo(const std::string& path) { Run("VACUUM INTO ?", path); }

std::int64_t Database::Value(const char* sql)
{
    auto rows = Query(sql);
    rows.Next();
    return rows.Number(0);
}

sqlite3_stmt* Database::Prepare(const char* sql)
{
    auto& statement = _statements[sql];
    if (!statement)
    {
        sqlite3_stmt* prepared = nullptr;
        if (sqlite3_prepare_v3(_connection.get(), sql, -1, SQLITE_PREPARE_PERSISTENT, &prepared, nullptr) != SQLITE_OK)
            Throw(_connection.get());
        statement.reset(prepared);
    }
    if (sqlite3_stmt_busy(statement.get()))
        throw DatabaseError(std::string("The same statement is still being read: ") + sql, DatabaseFault::Permanent);
    return statement.get();
}

int Database::ChangedRows() const { return sqlite3_changes(_connection.get()); }

void Database::Bind(sqlite3_stmt* statement, int index, std::int64_t value)
{
    sqlite3_bind_int64(statement, index, value);
}

void Database::Bind(sqlite3_stmt* statement, int index, std::string_view value)
{
    const int result = sqlite3_bind_text64(
        statement, index, value.data() ? value.data() : "", value.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
    if (result != SQLITE_OK)
        Throw(sqlite3_db_handle(statement));
}

// IMMEDIATE takes the write lock at once: upgrading a read lock later could fail when two processes do so.
Transaction::Transaction(Database& database) : _database(database) { _database.Run("BEGIN IMMEDIATE"); }

Transaction::~Transaction()
{
    if (!_isOpen)
        return;
    try
    {
        _database.Run("ROLLBACK");
    }
    catch (const DatabaseError&)
    {
        // The rollback fails if SQLite has already rolled back, as it does when the disk is full.
    }
}

void Transaction::Commit()
{
    _database.Run("COMMIT");
    _isOpen = false;
}

} // namespace ZUB
