#pragma once

#include "propagator/SharedValue.h"

#include <string>

// Data that presenters register in the scope of their view's data (PresentData), for the variable groups to read.
namespace ZUB
{

// Rewards that are still flying to the currencies bar.
struct CurrenciesAnimationData
{
    SharedValue<int> pendingXP;
};

// Battle tokens that are still flying to the home screen's progress bar.
struct TokensAnimationData
{
    SharedValue<int> pendingTokens;
};

// The friend, player or trainer that a row shows.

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
    SharedValue<std::string> trainerId; // "TrainerNone" for the choice of no trainer
};

} // namespace ZUB
