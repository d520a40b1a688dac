#include "services/local/AvatarFolder.h"

#include "platform/base/File.h"
#include "platform/base/Log.h"
#include "services/AvatarAddresses.h"
#include "services/local/AvatarRefusal.h"

#include <filesystem>

namespace ZUB
{

const AvatarFolder::Json& AvatarFolder::Avatar::Look(bool isDraft) const
{
    const auto look = record.find(isDraft && record.contains("draft") ? "draft" : "saved");
    RefuseUnless(look != record.end(), 404, "There is no such avatar");
    return *look;
}

AvatarFolder::Json AvatarFolder::Avatar::Properties(bool isDraft) const
{
    Json properties{{"id", id}, {"partner", record.at("partner")}, {"bodyType", record.at("bodyType")}};
    properties.update(Look(isDraft));
    return properties;
}

AvatarFolder::Avatar AvatarFolder::Load(const std::string& id) const
{
    const std::string path = FolderOf(id) + "/avatar.json";
    RefuseUnless(IsAvatarId(id) && std::filesystem::exists(path), 404, "There is no such avatar");
    try
    {
        return {id, Json::parse(Platform::ReadFile(path))};
    }
    catch (const Json::parse_error& damage) // the damage is permanent, so the avatar counts as missing
    {
        Platform::Log::Warning("The avatar " + id + " can't be read: " + damage.what());
        throw AvatarRefusal(404, "The avatar is damaged");
    }
}

void AvatarFolder::Save(const Avatar& avatar) const
{
    Platform::WriteFile(FolderOf(avatar.id) + "/avatar.json", avatar.record.dump());
}

void AvatarFolder::Add(const std::string& user, const Avatar& avatar)
{
    constexpr std::size_t k_max = 10;
    // Unsaved avatars would pile up: each visit to the editor may create one, which is never opened again.
    for (const std::string& id : AvatarIndex::Ids(Of(user)))
        if (IsUnsaved(id))
            Remove(user, id);
    RefuseUnless(Of(user).size() < k_max, 403, "Nobody has so many avatars");
    Save(avatar);
    Index().Add(user, avatar.id);
}

void AvatarFolder::Remove(const std::string& user, const std::string& id)
{
    std::filesystem::remove_all(FolderOf(id));
    Index().Remove(user, id);
}

bool AvatarFolder::IsUnsaved(const std::string& id) const
{
    try
    {
        return !std::filesystem::exists(FolderOf(id)) || !Load(id).record.contains("saved");
    }
    catch (const AvatarRefusal&) // damaged: not removed as unsaved, because it may be repaired by hand
    {
        return false;
    }
}

AvatarIndex& AvatarFolder::Index()
{
    if (!_index)
        _index.emplace(_folder);
    return *_index;
}

} // namespace ZUB
