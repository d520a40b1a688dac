#pragma once

#include <filesystem>

namespace Bench
{

// A player with 500 kinds of cards, who can pay for every upgrade, on the device with the id "device". The database
// lies in memory, because the disk is measured by itself.
class RichPlayer
{
public:
    RichPlayer();
    ~RichPlayer();
    RichPlayer(const RichPlayer&) = delete;
    RichPlayer& operator=(const RichPlayer&) = delete;

    const std::string& DatabasePath() const { return _path; }

private:
    std::filesystem::path _folder;
    std::string _path;
};

// Prints what each change adds on a disk.
void MeasureSync();

} // namespace Bench
