#include "services/local/AvatarIndex.h"

#include "platform/base/File.h"
#include "platform/base/Log.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <filesystem>

namespace ZUB
{

AvatarIndex::AvatarIndex(const std::string& folder)
{
    namespace fs = std::filesystem;
    if (!fs::exists(folder))
        return;
    std::vector<std::pair<fs::file_time_type, std::string>> avatars;
    for (const auto& entry : fs::directory_iterator(folder))
        if (const std::string file = entry.path() / "avatar.json"; entry.is_directory())
        {
            Platform::RemoveLeftovers(file);
            if (fs::exists(file))
                avatars.emplace_back(fs::last_write_time(file), entry.path().filename());
        }
    std::ranges::sort(avatars);
    for (const auto& [time, id] : avatars)
        try
        {
            const auto record = nlohmann::json::parse(Platform::ReadFile(folder + "/" + id + "/avatar.json"));
            Add(record.at("owner"), id);
        }
        catch (const std::exception& damage) // one damaged avatar must not hide the others
        {
            Platform::Log::Warning("The avatar " + id + " can't be read: " + damage.what());
        }
}

const AvatarIndex::Ids& AvatarIndex::Of(const std::string& owner) const
{
    static const Ids s_none;
    const auto found = _ids.find(owner);
    return found == _ids.end() ? s_none : found->second;
}

void AvatarIndex::Remove(const std::string& owner, const std::string& id)
{
    if (const auto found = _ids.find(owner); found != _ids.end())
        std::erase(found->second, id);
}

} // namespace ZUB
