#pragma once

#include "platform/base/Random.h"
#include "services/BackendRequests.h"

namespace ZUB
{

struct BackendContent;
struct PlayerRecord;
class Database;

// The game's rules, which the game calls by name: battles, upgrades, trainings, gifts. They never believe the game's
// prices, amounts and times, but allow whatever its own checks allow: it stops saving after the first refusal.
class ServerFunctions
{
public:
    ServerFunctions(const BackendContent& content, Database& database);

    // Changes the player's record and their other rows; the caller saves the record and commits. The same
    // "IdempotencyKey" gets the answer of the first time and changes nothing. A refusal throws a BackendException.
    ExecuteFunctionRequest::Answer Call(PlayerRecord& player, const ExecuteFunctionRequest& request, std::int64_t now);

    // Runs what has an effect, but only once for each of the player's keys: afterwards it gives the first answer again.
    std::string
    Once(std::int64_t player, const std::string& key, const std::string& name, const std::function<std::string()>& run);

    // For new players. Their record is complete afterwards.
    void GiveFirstThings(PlayerRecord& player);

private:
    const BackendContent& _content;
    Database& _database;
    Platform::Random _random;
};

} // namespace ZUB
