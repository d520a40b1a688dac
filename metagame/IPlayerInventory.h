#pragma once

#include "metagame/BackendTexts.h"
#include "propagator/IValue.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace ZUB
{

struct GrantedItemInstance;
struct ItemInstance;

struct OwnedCard
{
    int level = 0;  // the next upgrade's place in the card's level table
    int amount = 0; // copies, with those that upgrades have used up
    int spent = 0;  // copies that upgrades have used up

    int AvailableAmount() const { return amount - spent; }
    friend bool operator==(const OwnedCard&, const OwnedCard&) = default;
};

struct OwnedTraining
{
    std::string itemInstanceId;
    std::string itemId;
    int slot = 0;
    std::optional<DateTime> completionTime; // from its start on
    std::optional<std::string> trainerId;

    friend bool operator==(const OwnedTraining&, const OwnedTraining&) = default;
};

struct OwnedTrainer
{
    int amount = 0;

    friend bool operator==(const OwnedTrainer&, const OwnedTrainer&) = default;
};

// What the player owns. Cards and trainers go by their item id, trainings by their instance id.
class IPlayerInventory
{
public:
    using CustomData = std::map<std::string, std::string>; // an item's values as the backend keeps them

    virtual ~IPlayerInventory() = default;

    virtual std::vector<std::string> GetTrainings() const = 0;
    virtual std::optional<OwnedCard> GetCardData(const std::string& cardItemId) const = 0;
    virtual std::optional<OwnedTraining> GetTrainingData(const std::string& itemInstanceId) const = 0;
    virtual bool HasCard(const std::string& cardItemId) const = 0;
    // 0 of what isn't owned.
    virtual int GetCardLevel(const std::string& cardItemId) const = 0;
    virtual int GetTrainerAmount(const std::string& trainerItemId) const = 0;

    virtual void LoadInventory(const std::vector<ItemInstance>& items) = 0;
    virtual void UpdateInventory(const std::vector<GrantedItemInstance>& items) = 0;

    // Nothing happens to cards and trainings that aren't owned. Values that the data lacks go back to their first, but
    // a training keeps its trainer.
    virtual void UpdateCardData(const std::string& cardItemId, const CustomData& data) = 0;
    virtual void UpdateTrainingData(const std::string& itemInstanceId, const CustomData& data) = 0;
    virtual void UpdateTrainingData(
        const std::string& itemInstanceId, std::optional<DateTime> completionTime,
        std::optional<std::string> trainerItemId) = 0;
    virtual void UpdateTrainerData(const std::string& trainerItemId, int remainingUses) = 0;
    virtual void ConsumeTraining(const std::string& itemInstanceId) = 0;
};

// The same as screens read it: empty where a key is absent.
class IObservablePlayerInventory
{
public:
    template <typename T>
    using SharedItems = std::shared_ptr<Propagator::IValueMap<std::string, std::optional<T>>>;

    virtual ~IObservablePlayerInventory() = default;
    virtual const SharedItems<OwnedCard>& Cards() const = 0;
    virtual const SharedItems<OwnedTraining>& Trainings() const = 0;
    virtual const SharedItems<OwnedTrainer>& Trainers() const = 0;
};

} // namespace ZUB
