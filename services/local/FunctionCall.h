#pragma once

#include "platform/base/Random.h"
#include "services/local/Inventory.h"

namespace ZUB
{

struct BackendContent;
struct PlayerRecord;

constexpr std::int64_t k_secondsPerDay = 86400;

// The arguments of all server functions. Each function reads only its own.
struct FunctionArguments
{
    std::string idempotencyKey;
    std::string value;
    std::string step;
    std::string resultType;
    std::int32_t dailyTrainingProgress = 0;
    std::string itemId;
    std::int32_t currentLevel = 0;
    std::int32_t amount = 0;
    std::int32_t cost = 0;
    std::string itemInstanceId;
    std::optional<std::string> trainerItemId;
    std::int32_t trainerAmount = 0;
    std::int32_t accelerationHC = 0;
};

// What a server function works with: the game's rules, the player's data and the arguments.
struct FunctionCall
{
    const BackendContent& content;
    Platform::Random& random;
    PlayerRecord& player;
    Inventory inventory;
    const FunctionArguments& arguments;
    std::int64_t now;
};

} // namespace ZUB
