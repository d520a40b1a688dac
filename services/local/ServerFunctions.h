#pragma once

#include "platform/base/Random.h"
#include "services/BackendRequests.h"

namespace ZUB
{

struct BackendContent;
struct PlayerRecord;
class Database;

// The game's rules, which the client calls by name: battles, upgrades, trainings, gifts. They never trust the client's
// prices, amounts and times, but allow whatever the client's own checks allow, because the client stops saving after
// the first refusal.
class ServerFunctions
{
public:
    ServerFunctions(const BackendContent& content, Database& database);

    // Changes the player's record and their other rows; the caller saves the record and commits. Idempotent: a repeated
    // "IdempotencyKey" returns the first answer and changes nothing. A refusal throws a BackendException.
    ExecuteFunctionRequest::Answer Call(PlayerRecord& player, const ExecuteFunctionRequest& request, std::int64_t now);

    // Makes `run` idempotent: calls it once for each of the player's keys, and from then on returns the stored answer.
    std::string
    Once(std::int64_t player, const std::string& key, const std::string& name, const std::function<std::string()>& run);

    // Gives new players their starting items, and completes their record.
    void GiveStartingItems(PlayerRecord& player);

private:
    const BackendContent& _content;
    Database& _database;
    Platform::Random _random;
};

} // namespace ZUB
