#pragma once

#include "framework/screens/Reward.h"
#include "metagame/IPlayerInventory.h"
#include "platform/localization/TimeText.h"
#include "propagator/SharedValue.h"
#include "views/binding/ObservableModel.h"
#include "views/content/AssetLoaderDatabase.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Platform
{
class LocalizedString;
}

// Reactive values about the player's trainings and trainers, for variables and for the presenters of the training
// screens. While a value can't be computed, it keeps its last result.
namespace ZUB
{

class IObservableTimeProvider;
class IObservableTitleCatalog;
struct TrainerViewData;
struct TrainingViewData;

namespace TrainingExtensions
{

using OwnedTrainingValue = SharedValue<std::optional<OwnedTraining>>;

// The training with this id; empty if the player doesn't own it.
OwnedTrainingValue GetTraining(
    Propagator::NodeGroupComposer& composer, const SharedValue<std::string>& trainingItemInstanceId,
    const ValueGetter<IObservablePlayerInventory>& playerInventoryGetter);

// The first training that has been started, whether it is finished or not.
OwnedTrainingValue GetRunningTraining(
    Propagator::NodeGroupComposer& composer, const ValueGetter<IObservablePlayerInventory>& playerInventoryGetter);

// The time until the training ends, in whole seconds; the full duration if it hasn't started.
SharedValue<Platform::TimeSpan> GetRemainingTime(
    Propagator::NodeGroupComposer& composer, const OwnedTrainingValue& training,
    const ValueGetter<IObservableTitleCatalog>& titleCatalogGetter,
    const ValueGetter<IObservableTimeProvider>& timeProviderGetter);

SharedValue<std::shared_ptr<Platform::LocalizedString>> GetTrainingName(
    Propagator::NodeGroupComposer& composer, const SharedValue<std::string>& trainingItemId,
    IAssetLoaderCreator<TrainingViewData>& loader);

// The training's guaranteed rewards.
SharedValue<Platform::SharedList<Reward>> GetTrainingContents(
    Propagator::NodeGroupComposer& composer, const OwnedTrainingValue& training,
    const ValueGetter<IObservableTitleCatalog>& titleCatalogGetter);

} // namespace TrainingExtensions

namespace TrainerExtensions
{

SharedValue<std::optional<OwnedTrainer>> GetTrainer(
    Propagator::NodeGroupComposer& composer, const SharedValue<std::string>& trainerItemId,
    const ValueGetter<IObservablePlayerInventory>& playerInventoryGetter);

SharedValue<std::shared_ptr<Platform::LocalizedString>> GetTrainerName(
    Propagator::NodeGroupComposer& composer, const SharedValue<std::string>& trainerItemId,
    IAssetLoaderCreator<TrainerViewData>& loader);

} // namespace TrainerExtensions
} // namespace ZUB
