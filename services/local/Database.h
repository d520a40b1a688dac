#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>

struct sqlite3;
struct sqlite3_stmt;

namespace ZUB
{

enum class DatabaseFault
{
    Permanent,
    Busy,   // another program held the file for too long
    NoRoom, // the disk is full, or can't be used right now
    Damage, // the file is corrupt
};

class DatabaseError : public std::runtime_error
{
public:
    DatabaseError(const std::string& text, DatabaseFault fault) : std::runtime_error(text), _fault(fault) {}

    DatabaseFault Fault() const { return _fault; }
    // Whether a retry may succeed.
    bool IsTransient() const { return _fault == DatabaseFault::Busy || _fault == DatabaseFault::NoRoom; }

private:
    DatabaseFault _fault;
};

// The rows that a query finds. Columns count from 0.
class Rows
{
public:
    Rows(Rows&& other) noexcept : _statement(std::exchange(other._statement, nullptr)) {}
    ~Rows();

    bool Next();

    std::int64_t Number(int column) const;
    std::string Text(int column) const;
    std::optional<std::int64_t> OptionalNumber(int column) const;
    std::optional<std::string> OptionalText(int column) const;

private:
    friend class Database;
    explicit Rows(sqlite3_stmt* statement) : _statement(statement) {}

    sqlite3_stmt* _statement;
};

// A database's type and version, and the SQL that creates its tables.
struct DatabaseSchema
{
    std::int32_t applicationId; // in the file's header
    std::int32_t version;       // from 1 on
    const char* tables;
    std::span<const char* const> upgrades = {}; // SQL that upgrades version 1 to 2, then 2 to 3, and so on
};

// A SQLite file that several processes may use at once. Not thread-safe. Errors throw a DatabaseError.
class Database
{
public:
    // Creates a missing file, and upgrades an older version. Throws, without changing the file, if the file is
    // damaged, belongs to another program or a newer version, or can't be upgraded or written.
    Database(const std::string& path, const DatabaseSchema& schema);

    // Statements must be literals: once prepared, they are cached by their address. Arguments fill the ? in order.
    // Throws while the rows of the same statement are still being read.
    template <typename... Arguments>
    Rows Query(const char* sql, const Arguments&... arguments)
    {
        sqlite3_stmt* statement = Prepare(sql);
        int index = 0;
        (Bind(statement, ++index, arguments), ...);
        return Rows(statement);
    }

    // Returns how many rows it changed.
    template <typename... Arguments>
    int Run(const char* sql, const Arguments&... arguments)
    {
        Query(sql, arguments...).Next();
        return ChangedRows();
    }

    // Backs up all committed data to a new file.
    void CopyTo(const std::string& path);

private:
    struct Close
    {
        void operator()(sqlite3* connection) const;
        void operator()(sqlite3_stmt* statement) const;
    };

    void Open(const DatabaseSchema& schema);
    void SwitchToLog();
    void CheckIdentity(const DatabaseSchema& schema);
    std::int64_t CheckVersion(const DatabaseSchema& schema);
    void Upgrade(const DatabaseSchema& schema);
    void Execute(const std::string& statements);
    std::int64_t Value(const char* sql);

    sqlite3_stmt* Prepare(const char* sql);
    int ChangedRows() const;
    static void Bind(sqlite3_stmt* statement, int index, std::int64_t value);
    static void Bind(sqlite3_stmt* statement, int index, std::string_view value);
    template <typename T>
    static void Bind(sqlite3_stmt* statement, int index, const std::optional<T>& value)
    {
        if (value)
            Bind(statement, index, *value); // a parameter without a value is null
    }

    std::unique_ptr<sqlite3, Close> _connection;
    std::unordered_map<const char*, std::unique_ptr<sqlite3_stmt, Close>> _statements;
};

// A transaction. The destructor rolls it back unless it was committed.
class Transaction
{
public:
    explicit Transaction(Database& database);
    ~Transaction();
    Transaction(const Transaction&) = delete;
    Transaction& operator=(const Transaction&) = delete;

    // Returns once the changes are on the disk.
    void Commit();

private:
    Database& _database;
    bool _isOpen = true;
};

} // namespace ZUB
