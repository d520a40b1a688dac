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
    int level = 0;  // index of the next upgrade in the card's level table
    int amount = 0; // copies, including the spent ones
    int spent = 0;  // copies that upgrades have consumed

    int AvailableAmount() const { return amount - spent; }
    friend bool operator==(const OwnedCard&, const OwnedCard&) = default;
};

struct OwnedTraining
{
    std::string itemInstanceId;
    std::string itemId;
    int slot = 0;
    std::optional<DateTime> completionTime; // nullopt until the training is started
    std::optional<std::string> trainerId;

    friend bool operator==(const OwnedTraining&, const OwnedTraining&) = default;
};

struct OwnedTrainer
{
    int amount = 0;

    friend bool operator==(const OwnedTrainer&, const OwnedTrainer&) = default;
};

// What the player owns. Cards and trainers are keyed by item id, trainings by instance id.
class IPlayerInventory
{
public:
    using CustomData = std::map<std::string, std::string>; // an item's values as the backend keeps them

    virtual ~IPlayerInventory() = default;

    virtual std::vector<std::string> GetTrainings() const = 0;
    virtual std::optional<OwnedCard> GetCardData(const std::string& cardItemId) const = 0;
    virtual std::optional<OwnedTraining> GetTrainingData(const std::string& itemInstanceId) const = 0;
    virtual bool HasCard(const std::string& cardItemId) const = 0;
    // 0 if the player doesn't own the item.
    virtual int GetCardLevel(const std::string& cardItemId) const = 0;
    virtual int GetTrainerAmount(const std::string& trainerItemId) const = 0;

    virtual void LoadInventory(const std::vector<ItemInstance>& items) = 0;
    virtual void UpdateInventory(const std::vector<GrantedItemInstance>& items) = 0;

    // Cards and trainings that aren't owned are ignored. Values missing in the data are reset to their defaults, except
    // a training's trainer.
    virtual void UpdateCardData(const std::string& cardItemId, const CustomData& data) = 0;
    virtual void UpdateTrainingData(const std::string& itemInstanceId, const CustomData& data) = 0;
    virtual void UpdateTrainingData(
        const std::string& itemInstanceId, std::optional<DateTime> completionTime,
        std::optional<std::string> trainerItemId) = 0;
    virtual void UpdateTrainerData(const std::string& trainerItemId, int remainingUses) = 0;
    virtual void ConsumeTraining(const std::string& itemInstanceId) = 0;
};

// The player's inventory, as screens read it. Absent keys have the value nullopt.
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
