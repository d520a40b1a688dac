#pragma once

#include "services/local/AvatarIndex.h"

#include <nlohmann/json.hpp>

#include <optional>
#include <string>

namespace ZUB
{

// The avatars that users have made, each in a folder of its own.
class AvatarFolder
{
public:
    using Json = nlohmann::ordered_json;

    // The contents of an avatar's file: the saved version in "saved", and one with unsaved changes in "draft". Either
    // may be missing.
    struct Avatar
    {
        std::string id;
        Json record;

        const Json& Look(bool isDraft) const;
        Json Properties(bool isDraft) const;
    };

    explicit AvatarFolder(std::string folder) : _folder(std::move(folder)) {}

    Avatar Load(const std::string& id) const;
    void Save(const Avatar& avatar) const;

    const AvatarIndex::Ids& Of(const std::string& user) { return Index().Of(user); }
    // First removes the user's avatars that were never saved.
    void Add(const std::string& user, const Avatar& avatar);
    void Remove(const std::string& user, const std::string& id);

private:
    std::string FolderOf(const std::string& id) const { return _folder + "/" + id; }
    bool IsUnsaved(const std::string& id) const;
    AvatarIndex& Index();

    const std::string _folder;
    std::optional<AvatarIndex> _index; // loaded on first use
};

} // namespace ZUB
