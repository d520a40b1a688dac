#pragma once

#include <map>
#include <string>
#include <vector>

namespace ZUB
{

// Who owns which avatars. Their files are read once.
class AvatarIndex
{
public:
    // The folder has one of each avatar, with its "avatar.json". What a killed program left in them is removed.
    explicit AvatarIndex(const std::string& folder);

    using Ids = std::vector<std::string>; // the oldest first

    const Ids& Of(const std::string& owner) const;
    void Add(const std::string& owner, const std::string& id) { _ids[owner].push_back(id); }
    void Remove(const std::string& owner, const std::string& id);

private:
    std::map<std::string, Ids> _ids; // by owner
};

} // namespace ZUB
