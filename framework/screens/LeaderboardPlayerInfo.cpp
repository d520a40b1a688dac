#include "framework/screens/LeaderboardPlayerInfo.h"

#include "platform/base/Text.h"

namespace ZUB
{
namespace
{

// Derives a name from the id's hash, so that all devices show the same name.
std::string FallbackName(std::string_view playerId)
{
    std::uint32_t hash = 0;
    for (const char character : playerId)
        hash = 31 * hash + static_cast<unsigned char>(character);

    constexpr std::int32_t names = 1'000'000;
    const auto number = (static_cast<std::int32_t>(hash) % names + names) % names;
    return Platform::Format("Player{0:D6}", number);
}

} // namespace

LeaderboardPlayerInfo::LeaderboardPlayerInfo(
    int position, std::string playerId, std::string displayName, std::string readyPlayerMeUrl, int trophies, int xp,
    bool profanityFilter, std::string_view signedInPlayerId)
    : position(position), playerId(std::move(playerId)), displayName(std::move(displayName)),
      readyPlayerMeUrl(std::move(readyPlayerMeUrl)), trophies(trophies), xp(xp), profanityFilter(profanityFilter),
      filteredDisplayName(
          profanityFilter && this->playerId != signedInPlayerId ? FallbackName(this->playerId) : this->displayName)
{}

} // namespace ZUB
