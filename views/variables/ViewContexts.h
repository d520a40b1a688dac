#pragma once

#include "propagator/SharedValue.h"

#include <string>

// What a presenter adds to the scope of its view's data (PresentData), for the groups here to find.
namespace ZUB
{

// Rewards that are still flying to the currencies bar.
struct CurrenciesAnimationData
{
    SharedValue<int> pendingXP;
};

// Battle tokens that are still flying to the home screen's track.
struct TokensAnimationData
{
    SharedValue<int> pendingTokens;
};

// Whom a row is about.

struct FriendIdContext
{
    SharedValue<std::string> friendId;
};

struct LeaderboardPlayerIdContext
{
    SharedValue<std::string> playerId;
};

struct TrainerIdContext
{
    SharedValue<std::string> trainerId; // "TrainerNone" for a row without one
};

} // namespace ZUB
