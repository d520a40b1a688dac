#include "services/local/DatabaseBackup.h"

#include "platform/base/Log.h"

#include <fcntl.h>
#include <filesystem>
#include <sys/file.h>
#include <unistd.h>

namespace ZUB
{
namespace
{

namespace fs = std::filesystem;

// Locks a folder, because clients that start at the same time must not replace each other's files.
class FolderLock
{
public:
    explicit FolderLock(const fs::path& folder)
        : _folder(open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC))
    {
        if (_folder >= 0)
            flock(_folder, LOCK_EX);
    }
    ~FolderLock()
    {
        if (_folder >= 0)
            close(_folder);
    }
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int _folder;
};

// Renames the damaged database and its write-ahead log, which must not be applied to the next database.
void SetAside(const std::string& path)
{
    std::string aside = path + ".damaged";
    for (int i = 2; fs::exists(aside); ++i)
        aside = path + ".damaged" + std::to_string(i);
    for (const std::string part : {"-shm", "-wal", ""})
        if (fs::exists(path + part))
            fs::rename(path + part, aside + part);
}

void Flush(const std::string& path)
{
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    const bool isFlushed = file >= 0 && fsync(file) == 0;
    if (file >= 0)
        close(file);
    if (!isFlushed)
        throw std::runtime_error(path + " can't be written");
}

// Replaces the backup atomically, so that a crash always leaves a complete one.
void Keep(Database& database, const std::string& copy)
{
    const std::string next = copy + ".new";
    try
    {
        fs::remove(next);
        database.CopyTo(next);
        Flush(next);
        fs::rename(next, copy);
    }
    catch (const std::exception& error)
    {
        Platform::Log::Warning(std::string("The players' data aren't copied: ") + error.what());
    }
}

} // namespace

Database OpenWithBackup(const std::string& path, const DatabaseSchema& schema)
{
    if (path == ":memory:")
        return {path, schema};

    const auto folder = fs::path(path).parent_path();
    std::error_code failure; // ignored, because opening the file will fail and report it
    if (!folder.empty())
        fs::create_directories(folder, failure);
    const FolderLock lock(folder);
    const std::string copy = path + ".copy";
    while (true)
    {
        std::string fault = "it is empty";
        try
        {
            if (!fs::exists(copy) || (fs::exists(path) && fs::file_size(path) > 0))
            {
                Database database(path, schema);
                Keep(database, copy);
                return database;
            }
        }
        catch (const DatabaseError& error)
        {
            if (error.Fault() != DatabaseFault::Damage)
                throw;
            fault = error.what();
        }

        SetAside(path);
        const bool hasCopy = fs::exists(copy);
        if (hasCopy)
            fs::rename(copy, path); // moved instead of copied, so that a damaged backup is tried only once
        Platform::Log::Error(
            path + " can't be used: " + fault + ". " +
            (hasCopy ? "It goes on as it was at the last good start." : "It begins anew."));
    }
}

} // namespace ZUB
