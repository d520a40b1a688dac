#include "metagame/PlayerInventory.h"

#include "metagame/BackendResults.h"

namespace ZUB
{
namespace
{

using CustomData = IPlayerInventory::CustomData;

const std::string* Find(const CustomData& data, const char* key)
{
    const auto found = data.find(key);
    return found == data.end() ? nullptr : &found->second;
}

int FindNumber(const CustomData& data, const char* key)
{
    const auto* text = Find(data, key);
    return text ? ReadNumber(*text) : 0;
}

std::optional<DateTime> FindCompletionTime(const CustomData& data)
{
    const auto* text = Find(data, "CompletionTime");
    return text ? std::optional(ReadDate(*text)) : std::nullopt;
}

template <typename Items>
auto ValueAt(const Items& items, const std::string& key)
{
    return items.ValueMap()->GetSilently(key);
}

} // namespace

std::vector<std::string> PlayerInventory::GetTrainings() const { return _trainings.ReactiveDictionary()->Keys(); }

std::optional<OwnedCard> PlayerInventory::GetCardData(const std::string& cardItemId) const
{
    return ValueAt(_cards, cardItemId);
}

std::optional<OwnedTraining> PlayerInventory::GetTrainingData(const std::string& itemInstanceId) const
{
    return ValueAt(_trainings, itemInstanceId);
}

bool PlayerInventory::HasCard(const std::string& cardItemId) const
{
    return _cards.ReactiveDictionary()->ContainsKey(cardItemId);
}

int PlayerInventory::GetCardLevel(const std::string& cardItemId) const
{
    return ValueAt(_cards, cardItemId).value_or(OwnedCard()).level;
}

int PlayerInventory::GetTrainerAmount(const std::string& trainerItemId) const
{
    return ValueAt(_trainers, trainerItemId).value_or(OwnedTrainer()).amount;
}

void PlayerInventory::LoadInventory(const std::vector<ItemInstance>& items)
{
    _cards.ReactiveDictionary()->Clear();
    _trainings.ReactiveDictionary()->Clear();
    _trainers.ReactiveDictionary()->Clear();
    for (const auto& item : items)
        Store(item);
}

void PlayerInventory::UpdateInventory(const std::vector<GrantedItemInstance>& items)
{
    for (const auto& item : items)
        Store(item);
}

// Other item classes are ignored, because only the backend needs them. Move sets, for example, are unlocked by cards.
void PlayerInventory::Store(const ItemInstance& item)
{
    const CustomData data = item.customData.value_or(CustomData());
    const int amount = item.remainingUses.value_or(0);
    if (item.itemClass == "Card")
    {
        _cards.ReactiveDictionary()->Set(
            item.itemId, OwnedCard{FindNumber(data, "Level"), amount, FindNumber(data, "Spent")});
    }
    else if (item.itemClass == "Training")
    {
        const auto* trainer = Find(data, "TrainerId");
        _trainings.ReactiveDictionary()->Set(
            item.itemInstanceId, OwnedTraining{
                                     item.itemInstanceId, item.itemId, FindNumber(data, "Slot"),
                                     FindCompletionTime(data), trainer ? std::optional(*trainer) : std::nullopt});
    }
    else if (item.itemClass == "Trainer")
    {
        _trainers.ReactiveDictionary()->Set(item.itemId, OwnedTrainer{amount});
    }
}

void PlayerInventory::UpdateCardData(const std::string& cardItemId, const CustomData& data)
{
    if (const auto card = GetCardData(cardItemId))
        _cards.ReactiveDictionary()->Set(
            cardItemId, OwnedCard{FindNumber(data, "Level"), card->amount, FindNumber(data, "Spent")});
}

void PlayerInventory::UpdateTrainingData(const std::string& itemInstanceId, const CustomData& data)
{
    if (const auto training = GetTrainingData(itemInstanceId))
        UpdateTrainingData(itemInstanceId, FindCompletionTime(data), training->trainerId);
}

void PlayerInventory::UpdateTrainingData(
    const std::string& itemInstanceId, std::optional<DateTime> completionTime, std::optional<std::string> trainerItemId)
{
    auto training = GetTrainingData(itemInstanceId);
    if (!training)
        return;
    training->completionTime = completionTime;
    training->trainerId = std::move(trainerItemId);
    _trainings.ReactiveDictionary()->Set(itemInstanceId, std::move(training));
}

void PlayerInventory::UpdateTrainerData(const std::string& trainerItemId, int remainingUses)
{
    if (remainingUses > 0)
        _trainers.ReactiveDictionary()->Set(trainerItemId, OwnedTrainer{remainingUses});
    else
        _trainers.ReactiveDictionary()->Remove(trainerItemId);
}

void PlayerInventory::ConsumeTraining(const std::string& itemInstanceId)
{
    _trainings.ReactiveDictionary()->Remove(itemInstanceId);
}

} // namespace ZUB
