#include "services/local/AvatarWorks.h"

#include "platform/base/File.h"
#include "services/local/Texts.h"

#include <filesystem>

namespace ZUB
{
namespace
{

// Another version may make it in another way.
bool IsOfThisProgram(const std::string& path)
{
    std::error_code failure;
    const auto made = std::filesystem::last_write_time(path, failure);
    return !failure && made > std::filesystem::last_write_time("/proc/self/exe", failure) && !failure;
}

} // namespace

std::string AvatarWorks::Get(
    const std::string& avatarId, const IAvatarStudio::Query& query, const char* ending,
    const std::function<std::string()>& make) const
{
    std::string name;
    for (const auto& [key, value] : query)
        name += key + "=" + value + "&";
    const std::string path = FolderOf(avatarId) + "/" + Digest(name).substr(0, 16) + ending;
    if (IsOfThisProgram(path))
        return Platform::ReadFile(path);
    std::string made = make();
    if (HasRoom())
        Platform::WriteFile(path, made);
    return made;
}

void AvatarWorks::Forget(const std::string& avatarId) const { std::filesystem::remove_all(FolderOf(avatarId)); }

// What can be made again must not fill the disk: whoever asks can name it in ever new ways.
bool AvatarWorks::HasRoom() const
{
    constexpr std::uintmax_t k_leftFree = std::uintmax_t{500} << 20; // bytes
    std::error_code failure;
    std::filesystem::create_directories(_folder, failure);
    const auto space = std::filesystem::space(_folder, failure);
    return !failure && space.available > k_leftFree;
}

} // namespace ZUB
