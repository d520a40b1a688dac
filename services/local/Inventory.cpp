#include "services/local/Inventory.h"

#include "services/local/Database.h"
#include "services/local/Texts.h"

namespace ZUB
{
namespace
{

StoredCard ReadCard(const Rows& rows)
{
    return {
        rows.Text(0), static_cast<std::int32_t>(rows.Number(1)), static_cast<std::int32_t>(rows.Number(2)),
        static_cast<std::int32_t>(rows.Number(3))};
}

} // namespace

ItemInstance ToItem(const StoredCard& card)
{
    return {
        "Card",
        card.itemId,
        card.itemId,
        card.amount,
        {{{"Level", std::to_string(card.level)}, {"Spent", std::to_string(card.spent)}}}};
}

ItemInstance ToItem(const StoredTraining& training)
{
    std::map<std::string, std::string> data{{"Slot", std::to_string(training.slot)}};
    if (training.completionTime)
        data["CompletionTime"] = DateText(*training.completionTime);
    if (training.trainerId)
        data["TrainerId"] = *training.trainerId;
    return {"Training", training.itemId, training.id, 1, std::move(data)};
}

ItemInstance ToTrainerItem(const std::string& itemId, std::int32_t amount)
{
    return {"Trainer", itemId, itemId, amount, std::map<std::string, std::string>()};
}

std::vector<ItemInstance> Inventory::Items()
{
    std::vector<ItemInstance> items;
    auto cards = _database.Query("SELECT itemId, amount, spent, level FROM cards WHERE player = ?", _player);
    while (cards.Next())
        items.push_back(ToItem(ReadCard(cards)));
    for (const auto& training : Trainings())
        items.push_back(ToItem(training));
    auto trainers = _database.Query("SELECT itemId, amount FROM trainers WHERE player = ?", _player);
    while (trainers.Next())
        items.push_back(ToTrainerItem(trainers.Text(0), static_cast<std::int32_t>(trainers.Number(1))));
    return items;
}

std::optional<StoredCard> Inventory::FindCard(const std::string& itemId)
{
    auto rows = _database.Query(
        "SELECT itemId, amount, spent, level FROM cards WHERE player = ? AND itemId = ?", _player, itemId);
    return rows.Next() ? std::optional(ReadCard(rows)) : std::nullopt;
}

void Inventory::Save(const StoredCard& card)
{
    _database.Run(
        "INSERT OR REPLACE INTO cards (player, itemId, amount, spent, level) VALUES (?, ?, ?, ?, ?)", _player,
        card.itemId, card.amount, card.spent, card.level);
}

std::vector<StoredTraining> Inventory::Trainings()
{
    std::vector<StoredTraining> trainings;
    auto rows = _database.Query(
        "SELECT id, itemId, slot, completionTime, trainerId, trainers FROM trainings WHERE player = ? ORDER BY slot",
        _player);
    while (rows.Next())
        trainings.push_back(
            {rows.Text(0), rows.Text(1), rows.Number(2), rows.OptionalNumber(3), rows.OptionalText(4),
             static_cast<std::int32_t>(rows.Number(5))});
    return trainings;
}

std::optional<StoredTraining> Inventory::FindTraining(const std::string& id)
{
    const auto trainings = Trainings();
    const auto found = std::ranges::find(trainings, id, &StoredTraining::id);
    return found == trainings.end() ? std::nullopt : std::optional(*found);
}

std::optional<std::int64_t> Inventory::FreeTrainingSlot(std::int32_t slots)
{
    std::int64_t free = 0;
    for (const auto& training : Trainings())
        if (training.slot == free)
            ++free;
    return free < slots ? std::optional(free) : std::nullopt;
}

void Inventory::Save(const StoredTraining& training)
{
    // Not INSERT OR REPLACE, because that would also delete another training in the same slot.
    _database.Run(
        "INSERT INTO trainings (id, player, itemId, slot, completionTime, trainerId, trainers) "
        "VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7) "
        "ON CONFLICT (id) DO UPDATE SET completionTime = ?5, trainerId = ?6, trainers = ?7",
        training.id, _player, training.itemId, training.slot, training.completionTime, training.trainerId,
        training.trainers);
}

void Inventory::RemoveTraining(const std::string& id)
{
    _database.Run("DELETE FROM trainings WHERE player = ? AND id = ?", _player, id);
}

std::int32_t Inventory::Trainers(const std::string& itemId)
{
    auto rows = _database.Query("SELECT amount FROM trainers WHERE player = ? AND itemId = ?", _player, itemId);
    return rows.Next() ? static_cast<std::int32_t>(rows.Number(0)) : 0;
}

void Inventory::SaveTrainers(const std::string& itemId, std::int32_t amount)
{
    if (amount > 0)
        _database.Run(
            "INSERT OR REPLACE INTO trainers (player, itemId, amount) VALUES (?, ?, ?)", _player, itemId, amount);
    else
        _database.Run("DELETE FROM trainers WHERE player = ? AND itemId = ?", _player, itemId);
}

} // namespace ZUB
