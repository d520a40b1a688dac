#include "metagame/RandomAvatars.h"

#include "metagame/BackendJson.h"

namespace ZUB
{
namespace
{

// The shorter list repeats from its start.
std::optional<std::string> ElementAt(const std::vector<std::string>& list, int index)
{
    return list.empty() ? std::nullopt : std::optional(list[static_cast<std::size_t>(index) % list.size()]);
}

int RandomIndex(Platform::Random& random, std::size_t count) { return random.Range(0, static_cast<int>(count)); }

} // namespace

std::optional<std::string> ReadyPlayerMeRandomAvatars::GetRandomAvatarId(Platform::Random& random) const
{
    return ElementAt(AvatarIds, RandomIndex(random, AvatarIds.size()));
}

auto ReadyPlayerMeRandomAvatars::GetRandomBattlerNameAndAvatarId(Platform::Random& random) const
    -> std::pair<OptionalText, OptionalText>
{
    const int name = RandomIndex(random, Parallel ? std::max(Names.size(), AvatarIds.size()) : Names.size());
    const int avatar = Parallel ? name : RandomIndex(random, AvatarIds.size());
    return {ElementAt(Names, name), ElementAt(AvatarIds, avatar)};
}

void Read(Platform::JsonReader& json, ReadyPlayerMeRandomAvatars& avatars)
{
    ReadField(json, "Parallel", avatars.Parallel);
    ReadField(json, "Names", avatars.Names);
    ReadField(json, "AvatarIds", avatars.AvatarIds);
}

} // namespace ZUB
