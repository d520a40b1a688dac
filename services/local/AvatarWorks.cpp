#include "services/local/AvatarWorks.h"

#include "platform/base/File.h"
#include "services/local/Texts.h"

#include <algorithm>
#include <filesystem>

namespace ZUB
{
namespace
{

namespace fs = std::filesystem;

// Whether the cached file is newer than this executable: another version may render it differently.
bool IsOfThisProgram(const std::string& path)
{
    std::error_code failure;
    const auto made = fs::last_write_time(path, failure);
    return !failure && made > fs::last_write_time("/proc/self/exe", failure) && !failure;
}

std::string BeginningOf(const std::string& avatarId) { return avatarId + "-"; }

} // namespace

std::string AvatarWorks::Get(
    const std::string& avatarId, const IAvatarStudio::Query& query, const char* ending,
    const std::function<std::string()>& make) const
{
    std::string name;
    for (const auto& [key, value] : query)
        name += key + "=" + value + "&";
    const std::string path = _folder + "/" + BeginningOf(avatarId) + Digest(name).substr(0, 16) + ending;
    if (IsOfThisProgram(path))
        return Platform::ReadFile(path);
    std::string made = make();
    if (HasRoom())
    {
        MakeRoom();
        Platform::WriteFile(path, made);
    }
    return made;
}

void AvatarWorks::Forget(const std::string& avatarId) const
{
    std::error_code isNew;
    for (const auto& entry : fs::directory_iterator(_folder, isNew))
        if (entry.path().filename().string().starts_with(BeginningOf(avatarId)))
            fs::remove(entry);
}

// Whether the disk has enough free space left for the cache to grow.
bool AvatarWorks::HasRoom() const
{
    constexpr std::uintmax_t k_leftFree = std::uintmax_t{500} << 20; // bytes
    std::error_code failure;
    fs::create_directories(_folder, failure);
    const auto space = fs::space(_folder, failure);
    return !failure && space.available > k_leftFree;
}

// Evicts the oldest file if the cache is full.
void AvatarWorks::MakeRoom() const
{
    std::vector<std::pair<fs::file_time_type, fs::path>> works;
    for (const auto& entry : fs::directory_iterator(_folder))
        works.emplace_back(entry.last_write_time(), entry.path());
    if (works.size() >= _most)
        fs::remove(std::ranges::min(works).second);
}

} // namespace ZUB
