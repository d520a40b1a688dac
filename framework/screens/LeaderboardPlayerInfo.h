#pragma once

#include <string>
#include <string_view>

namespace ZUB
{

// One row of a leaderboard.
struct LeaderboardPlayerInfo
{
    LeaderboardPlayerInfo() = default;
    // The signed-in player sees their own name even when it is filtered for everyone else.
    LeaderboardPlayerInfo(
        int position, std::string playerId, std::string displayName, std::string readyPlayerMeUrl, int trophies, int xp,
        bool profanityFilter, std::string_view signedInPlayerId);

    int position = 0; // from 1
    std::string playerId;
    std::string displayName;
    std::string readyPlayerMeUrl;
    int trophies = 0;
    int xp = 0;
    bool profanityFilter = false;
    std::string filteredDisplayName; // the name to show

    friend bool operator==(const LeaderboardPlayerInfo&, const LeaderboardPlayerInfo&) = default;
};

} // namespace ZUB
