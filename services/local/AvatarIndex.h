#pragma once

#include <map>
#include <string>
#include <vector>

namespace ZUB
{

// Keeps in memory who owns which avatars, so that their files are read only once.
class AvatarIndex
{
public:
    // The folder has a subfolder for each avatar, with its "avatar.json". Removes temporary files that a killed program
    // left there.
    explicit AvatarIndex(const std::string& folder);

    using Ids = std::vector<std::string>; // the oldest first

    const Ids& Of(const std::string& owner) const;
    void Add(const std::string& owner, const std::string& id) { _ids[owner].push_back(id); }
    void Remove(const std::string& owner, const std::string& id);

private:
    std::map<std::string, Ids> _ids; // by owner
};

} // namespace ZUB
