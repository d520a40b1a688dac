#pragma once

#include "services/local/Inventory.h"

#include <random>

namespace ZUB
{

struct BackendContent;
struct PlayerRecord;

constexpr std::int64_t k_secondsPerDay = 86400;

// Each function reads those that it knows.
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

// What a function works with.
struct FunctionCall
{
    const BackendContent& content;
    std::mt19937& random;
    PlayerRecord& player;
    Inventory inventory;
    const FunctionArguments& arguments;
    std::int64_t now;

    // From 0 to most.
    std::size_t Random(std::size_t most) { return std::uniform_int_distribution<std::size_t>(0, most)(random); }
};

// Ends the call without an effect.
[[noreturn]] void Refuse(const std::string& reason);

} // namespace ZUB
