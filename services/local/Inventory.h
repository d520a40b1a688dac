#pragma once

#include "services/BackendRecords.h"

namespace ZUB
{

class Database;

struct StoredCard
{
    std::string itemId;
    std::int32_t amount = 0;
    std::int32_t spent = 0; // copies that upgrades have used up
    std::int32_t level = 0;
};

struct StoredTraining
{
    std::string id;
    std::string itemId;
    std::int64_t slot = 0;
    std::optional<std::int64_t> completionTime; // seconds since 1970, UTC; absent until it is started
    std::optional<std::string> trainerId;
    std::int32_t trainers = 0;
};

// Convert what the database stores to the items that the client reads.
ItemInstance ToItem(const StoredCard& card);
ItemInstance ToItem(const StoredTraining& training);
ItemInstance ToTrainerItem(const std::string& itemId, std::int32_t amount);

// What one player owns.
class Inventory
{
public:
    Inventory(Database& database, std::int64_t player) : _database(database), _player(player) {}

    std::vector<ItemInstance> Items();

    std::optional<StoredCard> FindCard(const std::string& itemId);
    void Save(const StoredCard& card);

    std::vector<StoredTraining> Trainings(); // by slot
    std::optional<StoredTraining> FindTraining(const std::string& id);
    std::optional<std::int64_t> FreeTrainingSlot(std::int32_t slots);
    void Save(const StoredTraining& training);
    void RemoveTraining(const std::string& id);

    std::int32_t Trainers(const std::string& itemId);
    void SaveTrainers(const std::string& itemId, std::int32_t amount);

private:
    Database& _database;
    std::int64_t _player;
};

} // namespace ZUB
