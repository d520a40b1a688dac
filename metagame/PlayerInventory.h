#pragma once

#include "metagame/IPlayerInventory.h"
#include "propagator/ModelBase.h"

namespace ZUB
{

class PlayerInventory final : public Propagator::ModelBase, public IPlayerInventory, public IObservablePlayerInventory
{
public:
    using ModelBase::ModelBase;

    std::vector<std::string> GetTrainings() const override;
    std::optional<OwnedCard> GetCardData(const std::string& cardItemId) const override;
    std::optional<OwnedTraining> GetTrainingData(const std::string& itemInstanceId) const override;
    bool HasCard(const std::string& cardItemId) const override;
    int GetCardLevel(const std::string& cardItemId) const override;
    int GetTrainerAmount(const std::string& trainerItemId) const override;

    void LoadInventory(const std::vector<ItemInstance>& items) override;
    void UpdateInventory(const std::vector<GrantedItemInstance>& items) override;
    void UpdateCardData(const std::string& cardItemId, const CustomData& data) override;
    void UpdateTrainingData(const std::string& itemInstanceId, const CustomData& data) override;
    void UpdateTrainingData(
        const std::string& itemInstanceId, std::optional<DateTime> completionTime,
        std::optional<std::string> trainerItemId) override;
    void UpdateTrainerData(const std::string& trainerItemId, int remainingUses) override;
    void ConsumeTraining(const std::string& itemInstanceId) override;

    const SharedItems<OwnedCard>& Cards() const override { return _cards.ValueMap(); }
    const SharedItems<OwnedTraining>& Trainings() const override { return _trainings.ValueMap(); }
    const SharedItems<OwnedTrainer>& Trainers() const override { return _trainers.ValueMap(); }

private:
    template <typename T>
    using Items = MapField<std::string, std::optional<T>>;

    void Store(const ItemInstance& item);

    Items<OwnedCard> _cards{*this};
    Items<OwnedTraining> _trainings{*this};
    Items<OwnedTrainer> _trainers{*this};
};

} // namespace ZUB
