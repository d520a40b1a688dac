#include "platform/base/File.h"

#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>

namespace Platform
{
namespace
{

constexpr std::string_view k_randomPart = "XXXXXX"; // mkostemp replaces it

class Descriptor
{
public:
    explicit Descriptor(int number) : _number(number) {}
    ~Descriptor()
    {
        if (_number >= 0)
            close(_number);
    }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    operator int() const { return _number; }

private:
    int _number;
};

// Throws a std::system_error: a std::runtime_error whose message includes the reason.
[[noreturn]] void Fail(const std::string& path, const char* what, int reason = errno)
{
    throw std::system_error(reason, std::generic_category(), path + ": " + what);
}

void WriteAll(int file, std::string_view content, const std::string& path)
{
    while (!content.empty())
    {
        auto written = write(file, content.data(), content.size());
        if (written < 0 && errno != EINTR)
            Fail(path, "can't be written");
        if (written > 0)
            content.remove_prefix(static_cast<std::size_t>(written));
    }
}

} // namespace

std::string ReadFile(const std::string& path, std::size_t limit)
{
    Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK)); // opening a pipe must not block
    struct stat status{};
    if (file < 0 || fstat(file, &status) != 0)
        Fail(path, "can't be opened");
    if (!S_ISREG(status.st_mode))
        throw std::runtime_error(path + ": isn't a file");

    // The extra byte leaves room to detect the end. A file that grows meanwhile is read up to the limit.
    std::string content(std::min(static_cast<std::size_t>(status.st_size), limit) + 1, '\0');
    std::size_t size = 0;
    while (true)
    {
        auto count = read(file, content.data() + size, content.size() - size);
        if (count < 0 && errno == EINTR)
            continue;
        if (count < 0)
            Fail(path, "can't be read");
        if (count == 0)
            break;
        size += static_cast<std::size_t>(count);
        if (size > limit)
            throw std::runtime_error(path + ": is larger than " + std::to_string(limit) + " bytes");
        if (size == content.size())
            content.resize(std::min(size * 2, limit + 1));
    }
    content.resize(size);
    return content;
}

void RemoveLeftovers(const std::string& path)
{
    namespace fs = std::filesystem;
    const fs::path file(path);
    const std::string start = file.filename().string() + ".";
    std::error_code error; // ignored: files that can't be removed are left
    fs::directory_iterator entry(file.has_parent_path() ? file.parent_path() : ".", error);
    for (; !error && entry != fs::directory_iterator(); entry.increment(error))
    {
        const auto name = entry->path().filename().string();
        const bool isTemporary = name.starts_with(start) && name.size() == start.size() + k_randomPart.size();
        std::error_code failure;
        if (isTemporary && entry->last_write_time(failure) < fs::file_time_type::clock::now() - std::chrono::minutes(1))
            fs::remove(entry->path(), failure);
    }
}

void WriteFile(const std::string& path, std::string_view content)
{
    struct stat status{};
    const bool replaces = stat(path.c_str(), &status) == 0;
    if (replaces && !S_ISREG(status.st_mode)) // otherwise, the rename could replace /dev/null
        throw std::runtime_error(path + ": isn't a file");

    auto folder = std::filesystem::path(path).parent_path();
    if (folder.empty())
        folder = ".";
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (error)
        Fail(path, "its folder can't be made", error.value());

    // A unique name, so that two processes never write to the same temporary file.
    std::string temporary = path + "." + std::string(k_randomPart);
    {
        Descriptor file(mkostemp(temporary.data(), O_CLOEXEC));
        if (file < 0)
            Fail(path, "can't be written");
        try
        {
            WriteAll(file, content, path);
            if (replaces)
                fchmod(file, status.st_mode);
            if (fsync(file) != 0)
                Fail(path, "can't be written");
            if (rename(temporary.c_str(), path.c_str()) != 0)
                Fail(path, "can't be replaced");
        }
        catch (...)
        {
            unlink(temporary.c_str());
            throw;
        }
    }
    // Syncs the folder, so that the rename reaches the disk too. Failures are ignored, because the content is whole
    // either way.
    Descriptor directory(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (directory >= 0)
        fsync(directory);
}

} // namespace Platform
