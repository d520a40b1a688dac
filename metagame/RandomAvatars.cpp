#include "metagame/RandomAvatars.h"

#include "metagame/BackendJson.h"

namespace ZUB
{
namespace
{

// An index beyond the end starts again at the front, because there may be fewer names than avatars, or vice versa.
std::optional<std::string> ElementAt(const std::vector<std::string>& list, int index)
{
    return list.empty() ? std::nullopt : std::optional(list[static_cast<std::size_t>(index) % list.size()]);
}

int RandomIndex(Platform::Random& random, std::size_t count) { return random.Range(0, static_cast<int>(count)); }

} // namespace

std::optional<std::string> ReadyPlayerMeRandomAvatars::GetRandomAvatarId(Platform::Random& random) const
{
    return ElementAt(avatarIds, RandomIndex(random, avatarIds.size()));
}

auto ReadyPlayerMeRandomAvatars::GetRandomBattlerNameAndAvatarId(Platform::Random& random) const
    -> std::pair<OptionalText, OptionalText>
{
    const int name = RandomIndex(random, parallel ? std::max(names.size(), avatarIds.size()) : names.size());
    const int avatar = parallel ? name : RandomIndex(random, avatarIds.size());
    return {ElementAt(names, name), ElementAt(avatarIds, avatar)};
}

void Read(Platform::JsonReader& json, ReadyPlayerMeRandomAvatars& avatars)
{
    ReadField(json, "Parallel", avatars.parallel);
    ReadField(json, "Names", avatars.names);
    ReadField(json, "AvatarIds", avatars.avatarIds);
}

} // namespace ZUB
