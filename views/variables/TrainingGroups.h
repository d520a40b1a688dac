#pragma once

#include "views/binding/PropagatorValueSource.h"
#include "views/variables/TrainingExtensions.h"

#include <string>

namespace ZUB
{

// itemInstanceId, itemId, slot, trainerId, trainer, name, remainingTime, accelerationCost.
class TrainingGroupBase : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;

    // Which training it is about. Variables call it while they live, which is no longer than the group.
    virtual TrainingExtensions::OwnedTrainingValue
    GetTraining(Propagator::NodeGroupComposer& composer, const DataScope& context) = 0;
};

// Adds exist: whether there is a training.
class TrainingGroup final : public TrainingGroupBase
{
public:
    explicit TrainingGroup(ValueFactory<std::optional<OwnedTraining>> getTraining)
        : _getTraining(std::move(getTraining))
    {}

protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
    TrainingExtensions::OwnedTrainingValue
    GetTraining(Propagator::NodeGroupComposer& composer, const DataScope& context) override
    {
        return _getTraining(composer, context);
    }

private:
    ValueFactory<std::optional<OwnedTraining>> _getTraining;
};

// Adds exist: whether an id is set, even if the player no longer owns that training.
class TrainingGroupFromItemInstanceId final : public TrainingGroupBase
{
public:
    explicit TrainingGroupFromItemInstanceId(ValueFactory<std::string> getTrainingItemInstanceId)
        : _getTrainingItemInstanceId(std::move(getTrainingItemInstanceId))
    {}

protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
    TrainingExtensions::OwnedTrainingValue
    GetTraining(Propagator::NodeGroupComposer& composer, const DataScope& context) override;

private:
    ValueFactory<std::string> _getTrainingItemInstanceId;
};

// "trainings": selected, running.
class TrainingsGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// itemId, amount, name.
class TrainerGroup final : public PropagatorGroupSource
{
public:
    explicit TrainerGroup(ValueFactory<std::string> getTrainerItemId) : _getTrainerItemId(std::move(getTrainerItemId))
    {}

protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;

private:
    ValueFactory<std::string> _getTrainerItemId;
};

// "trainers": selected, and context, the trainer that a row is about.
class TrainersGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// "startTraining": trainerAmount, tries and chance. Of this many tries, trainerAmount double the cards: that is a
// chance in percent.
class StartTrainingGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// "store": hasDailyGift.
class StoreGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

} // namespace ZUB
