#pragma once

#include "services/local/FunctionCall.h"

#include <nlohmann/json.hpp>

// Helpers for server functions that give or take items and money. They change the player's data, and return the JSON
// that the client reads.
namespace ZUB
{

struct RandomCards;

// Throws a BackendException, which rolls back the whole call.
[[noreturn]] void Refuse(const std::string& reason);

// Adds the change, which may be negative, and returns the new balance. Refuses if the player has too little.
std::int32_t ChangeBalance(PlayerRecord& player, const std::string& currency, std::int64_t change);

// Like ChangeBalance, but returns the JSON for the answer: "VirtualCurrency", "Balance", "BalanceChange".
nlohmann::ordered_json CurrencyChange(PlayerRecord& player, const std::string& currency, std::int32_t change);
nlohmann::ordered_json GiveCurrencies(FunctionCall& call, const CurrencyBalances& currencies);

nlohmann::ordered_json GiveCard(FunctionCall& call, const std::string& cardId, std::int32_t amount);
nlohmann::ordered_json GiveTraining(FunctionCall& call, const std::string& itemId, std::int64_t slot);
nlohmann::ordered_json GiveTrainers(FunctionCall& call, const std::string& itemId, std::int32_t amount);
// Returns the JSON of a "GrantItemsToUserResult".
nlohmann::ordered_json
GiveRandomCards(FunctionCall& call, const std::vector<RandomCards>& kinds, std::int32_t factor = 1);

// Saturates at the largest number instead of overflowing.
std::int32_t Add(std::int32_t amount, std::int64_t more);

} // namespace ZUB
