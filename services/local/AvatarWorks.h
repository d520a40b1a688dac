#pragma once

#include "services/local/AvatarStudio.h"

#include <functional>
#include <string>

namespace ZUB
{

// The models and pictures that were made of avatars. What takes long is made once, until the avatar changes. For any
// thread, as long as none asks for what another one is asking for.
class AvatarWorks
{
public:
    // Has a folder for each avatar.
    explicit AvatarWorks(std::string folder) : _folder(std::move(folder)) {}

    std::string
    Get(const std::string& avatarId, const IAvatarStudio::Query& query, const char* ending,
        const std::function<std::string()>& make) const;
    void Forget(const std::string& avatarId) const;

private:
    std::string FolderOf(const std::string& avatarId) const { return _folder + "/" + avatarId + "/made"; }
    bool HasRoom() const;

    const std::string _folder;
};

} // namespace ZUB
