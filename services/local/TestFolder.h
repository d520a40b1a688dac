#pragma once

#include <filesystem>
#include <string>
#include <unistd.h>

namespace ZUB
{

// For tests: a temporary folder. It is in memory, where a sync costs nothing and a killed program leaves just what it
// would leave on a disk.
class TestFolder
{
public:
    // The name tells several folders of one test apart.
    explicit TestFolder(const std::string& name = "") : _path("/dev/shm/zub test " + std::to_string(getpid()) + name)
    {
        Clear();
    }
    ~TestFolder() { Clear(); }
    TestFolder(const TestFolder&) = delete;
    TestFolder& operator=(const TestFolder&) = delete;

    std::string File(const std::string& name) const { return _path / name; }
    void Clear() const { std::filesystem::remove_all(_path); }

private:
    const std::filesystem::path _path;
};

} // namespace ZUB
