#pragma once

#include "platform/base/Random.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace Platform
{
class JsonReader;
}

namespace ZUB
{

// Names and avatars for AI opponents, and for players who have none yet.
struct ReadyPlayerMeRandomAvatars
{
    using OptionalText = std::optional<std::string>;

    bool parallel = false; // whether names and avatars with the same index belong together
    std::vector<std::string> names;
    std::vector<std::string> avatarIds;

    // nullopt if the list is empty.
    OptionalText GetRandomAvatarId(Platform::Random& random) const;
    std::pair<OptionalText, OptionalText> GetRandomBattlerNameAndAvatarId(Platform::Random& random) const;
};

void Read(Platform::JsonReader& json, ReadyPlayerMeRandomAvatars& avatars);

} // namespace ZUB
