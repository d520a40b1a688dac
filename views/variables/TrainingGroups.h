#pragma once

#include "views/binding/PropagatorValueSource.h"
#include "views/variables/TrainingExtensions.h"

#include <string>

namespace ZUB
{

// The variables of a training: itemInstanceId, itemId, slot, trainerId, trainer, name, remainingTime, accelerationCost.
class TrainingGroupBase : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;

    // The training that the variables describe. The variables may call this at any time, because the group outlives
    // them.
    virtual TrainingExtensions::OwnedTrainingValue
    GetTraining(Propagator::NodeGroupComposer& composer, const DataScope& context) = 0;
};

// Adds the variable "exist": whether there is a training.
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

// Adds the variable "exist": whether an id is set, even if the player no longer owns that training.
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

// The variable group "trainings": selected and running, each with the variables of a training.
class TrainingsGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// The variables of a kind of trainer: itemId, amount, name.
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

// The variable group "trainers": selected, and context, which is the trainer that a row shows.
class TrainersGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// The variable group "startTraining", about the chance that the trainer doubles the cards. It has the variables chance,
// in percent, and trainerAmount and tries, for texts such as "3 out of 10".
class StartTrainingGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// The variable group "store": hasDailyGift.
class StoreGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

} // namespace ZUB
