#include "services/local/AvatarWorks.h"

#include "platform/base/File.h"
#include "services/local/Texts.h"

#include <algorithm>
#include <filesystem>
#include <regex>

namespace ZUB
{
namespace
{

namespace fs = std::filesystem;

// Another version may make it in another way.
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

// What can be made again must not take what is left of the disk.
bool AvatarWorks::HasRoom() const
{
    constexpr std::uintmax_t k_leftFree = std::uintmax_t{500} << 20; // bytes
    std::error_code failure;
    fs::create_directories(_folder, failure);
    const auto space = fs::space(_folder, failure);
    return !failure && space.available > k_leftFree;
}

// For another one: the oldest goes.
void AvatarWorks::MakeRoom() const
{
    std::vector<std::pair<fs::file_time_type, fs::path>> works;
    for (const auto& entry : fs::directory_iterator(_folder))
        works.emplace_back(entry.last_write_time(), entry.path());
    if (works.size() >= _most)
        fs::remove(std::ranges::min(works).second);
}

IAvatarStudio::Query KnownWishes(const IAvatarStudio::Query& query)
{
    static const std::map<std::string, std::regex> s_known{
        {"background", std::regex("\\d{1,3},\\d{1,3},\\d{1,3}")},
        {"camera", std::regex("fullbody")},
        {"expression", std::regex("happy|lol|sad|scared|rage")},
        {"lod", std::regex("[12]")},
        {"morphTargets", std::regex("none")},
        {"pose", std::regex("T|power-stance|standing|thumbs-up")},
        {"size", std::regex("\\d{2,4}")}};
    IAvatarStudio::Query wishes;
    for (const auto& [name, value] : query)
        if (const auto known = s_known.find(name); known != s_known.end() && std::regex_match(value, known->second))
            wishes.emplace(name, value);
    return wishes;
}

} // namespace ZUB
