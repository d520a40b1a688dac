#include "views/variables/TrainingGroups.h"

#include "framework/screens/SelectTrainerModel.h"
#include "framework/screens/TimeProvider.h"
#include "framework/screens/TrainingInfoModel.h"
#include "metagame/IPlayerData.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "platform/localization/LocalizedString.h"
#include "views/content/ItemViewData.h"
#include "views/variables/ModelValues.h"
#include "views/variables/ViewContexts.h"

namespace ZUB
{
namespace
{

using Platform::TimeSpan;
using Propagator::NodeGroupComposer;
using LocalizedName = PropagatorVariableValueSource<Platform::LocalizedString>;

SharedValue<std::string> GetSelectedTraining(NodeGroupComposer& composer, const DataScope& context)
{
    return Propagator::ExtractFromNotNullToValue(
        GetObservableModel<IObservableTrainingInfoModel>(context, composer), composer,
        [](const auto& model) { return model->SelectedTrainingItemInstanceId(); });
}

SharedValue<std::string> GetSelectedTrainer(NodeGroupComposer& composer, const DataScope& context)
{
    return OrNoId(Propagator::ExtractFromNotNullToValue(
        GetObservableModel<IObservableSelectTrainerModel>(context, composer), composer,
        [](const auto& model) { return model->SelectedTrainerItemId(); }));
}

SharedValue<std::string> GetContextTrainer(NodeGroupComposer&, const DataScope& context)
{
    const auto row = context->TryResolve<TrainerIdContext>();
    return row ? row->trainerId : Propagator::ConstantValue::Create<std::string>();
}

SharedValue<int> GetTrainerAmount(NodeGroupComposer& composer, const DataScope& context)
{
    return Propagator::ExtractFromNotNullToValue(
        GetObservableModel<IObservableSelectTrainerModel>(context, composer), composer,
        [](const auto& model) { return model->SelectedTrainerAmount(); });
}

SharedValue<TimeSpan> GetRemainingTime(
    NodeGroupComposer& composer, const DataScope& context, const TrainingExtensions::OwnedTrainingValue& training)
{
    return TrainingExtensions::GetRemainingTime(
        composer, training, ObservableModelGetter<IObservableTitleCatalog>(context),
        ObservableModelGetter<IObservableTimeProvider>(context));
}

// The price, in drops, for completing the training at once.
SharedValue<int> GetAccelerationCost(
    NodeGroupComposer& composer, const DataScope& context, const TrainingExtensions::OwnedTrainingValue& training)
{
    const auto remaining = GetRemainingTime(composer, context, training);
    const auto secondsPerDrop = Propagator::SelectFromNotNullToValue(
        GetObservableModel<IObservableTitleData>(context, composer), composer,
        [](const auto& titleData) { return titleData->AccelerationSecondsPerHC(); });
    return Compute<int>(composer, [=](auto& subscriptions) -> std::optional<int> {
        const std::chrono::duration<float> rest = GetValue(subscriptions, remaining);
        const int seconds = GetValue(subscriptions, secondsPerDrop);
        return seconds > 0 ? std::max(static_cast<int>(std::ceil(rest.count() / static_cast<float>(seconds))), 0) : 0;
    });
}

SharedValue<bool> GetHasDailyGift(NodeGroupComposer& composer, const DataScope& context)
{
    const auto dayOf = [](const DateTime& time) { return std::chrono::floor<std::chrono::days>(time); };
    const auto today =
        Propagator::SelectToValue(context->Resolve<IObservableTimeProvider>()->CurrentDateTime(), composer, dayOf);
    const auto player = GetObservableModel<IObservablePlayerData>(context, composer);
    return Compute<bool>(composer, [=](auto& subscriptions) -> std::optional<bool> {
        const auto data = GetValue(subscriptions, player);
        if (!data)
            return {};
        return dayOf(GetValue(subscriptions, data->LastDailyGiftClaimTime())) != GetValue(subscriptions, today);
    });
}

} // namespace

std::shared_ptr<Platform::IBindingVariable> TrainingGroupBase::TryGetValueInternal(std::string_view key)
{
    // One field of the training, or its type's default value if there is no training.
    const auto part = [this](auto convert) {
        using T = std::invoke_result_t<decltype(convert)&, const OwnedTraining&>;
        return ValueFactory<T>([=, this](NodeGroupComposer& composer, const DataScope& context) {
            return Propagator::Convert(
                GetTraining(composer, context), [convert](const std::optional<OwnedTraining>& training) {
                    return training ? convert(*training) : T();
                });
        });
    };
    const auto trainerId = part([](const OwnedTraining& training) { return training.trainerId.value_or(""); });
    if (key == "itemInstanceId")
        return Variable<std::string>(part([](const OwnedTraining& training) { return training.itemInstanceId; }));
    if (key == "itemId")
        return Variable<std::string>(part([](const OwnedTraining& training) { return training.itemId; }));
    if (key == "slot")
        return Variable<int>(part([](const OwnedTraining& training) { return training.slot; }));
    if (key == "trainerId")
        return Variable<std::string>(trainerId);
    if (key == "trainer")
        return std::make_shared<TrainerGroup>(trainerId);
    if (key == "name")
        return std::make_shared<LocalizedName>(
            [itemId = part([](const OwnedTraining& training) { return training.itemId; })](
                NodeGroupComposer& composer, const DataScope& context) {
                return TrainingExtensions::GetTrainingName(
                    composer, itemId(composer, context), *context->Resolve<IAssetLoaderCreator<TrainingViewData>>());
            },
            TrainingViewData().displayName);
    if (key == "remainingTime")
        return Variable<TimeSpan>([this](NodeGroupComposer& composer, const DataScope& context) {
            return GetRemainingTime(composer, context, GetTraining(composer, context));
        });
    if (key == "accelerationCost")
        return Variable<int>([this](NodeGroupComposer& composer, const DataScope& context) {
            return GetAccelerationCost(composer, context, GetTraining(composer, context));
        });
    return nullptr;
}

std::shared_ptr<Platform::IBindingVariable> TrainingGroup::TryGetValueInternal(std::string_view key)
{
    if (key == "exist")
        return Variable<bool>([this](NodeGroupComposer& composer, const DataScope& context) {
            return Propagator::Convert(
                _getTraining(composer, context), [](const auto& training) { return training.has_value(); });
        });
    return TrainingGroupBase::TryGetValueInternal(key);
}

std::shared_ptr<Platform::IBindingVariable> TrainingGroupFromItemInstanceId::TryGetValueInternal(std::string_view key)
{
    if (key == "exist")
        return Variable<bool>([this](NodeGroupComposer& composer, const DataScope& context) {
            return Propagator::Convert(
                _getTrainingItemInstanceId(composer, context), [](const std::string& id) { return !id.empty(); });
        });
    if (key == "itemInstanceId")
        return Variable<std::string>(_getTrainingItemInstanceId);
    return TrainingGroupBase::TryGetValueInternal(key);
}

TrainingExtensions::OwnedTrainingValue
TrainingGroupFromItemInstanceId::GetTraining(NodeGroupComposer& composer, const DataScope& context)
{
    return TrainingExtensions::GetTraining(
        composer, _getTrainingItemInstanceId(composer, context),
        ObservableModelGetter<IObservablePlayerInventory>(context));
}

std::shared_ptr<Platform::IBindingVariable> TrainingsGroup::TryGetValueInternal(std::string_view key)
{
    if (key == "selected")
        return std::make_shared<TrainingGroupFromItemInstanceId>(GetSelectedTraining);
    if (key == "running")
        return std::make_shared<TrainingGroup>([](NodeGroupComposer& composer, const DataScope& context) {
            return TrainingExtensions::GetRunningTraining(
                composer, ObservableModelGetter<IObservablePlayerInventory>(context));
        });
    return nullptr;
}

std::shared_ptr<Platform::IBindingVariable> TrainerGroup::TryGetValueInternal(std::string_view key)
{
    if (key == "itemId")
        return Variable<std::string>(_getTrainerItemId);
    if (key == "amount")
        return Variable<int>([getId = _getTrainerItemId](NodeGroupComposer& composer, const DataScope& context) {
            const auto trainer = TrainerExtensions::GetTrainer(
                composer, getId(composer, context), ObservableModelGetter<IObservablePlayerInventory>(context));
            return Propagator::Convert(trainer, [](const auto& owned) { return owned ? owned->amount : 0; });
        });
    if (key == "name")
        return std::make_shared<LocalizedName>(
            [getId = _getTrainerItemId](NodeGroupComposer& composer, const DataScope& context) {
                return TrainerExtensions::GetTrainerName(
                    composer, getId(composer, context), *context->Resolve<IAssetLoaderCreator<TrainerViewData>>());
            },
            TrainerViewData().displayName);
    return nullptr;
}

std::shared_ptr<Platform::IBindingVariable> TrainersGroup::TryGetValueInternal(std::string_view key)
{
    if (key == "selected")
        return std::make_shared<TrainerGroup>(GetSelectedTrainer);
    if (key == "context")
        return std::make_shared<TrainerGroup>(GetContextTrainer);
    return nullptr;
}

std::shared_ptr<Platform::IBindingVariable> StartTrainingGroup::TryGetValueInternal(std::string_view key)
{
    if (key == "trainerAmount")
        return Variable<int>(GetTrainerAmount);
    if (key == "tries")
        return Variable<int>([](NodeGroupComposer& composer, const DataScope& context) {
            return Propagator::Convert(GetTrainerAmount(composer, context), [](int amount) { return amount + 1; });
        });
    if (key == "chance")
        return Variable<int>([](NodeGroupComposer& composer, const DataScope& context) {
            return Propagator::Convert(
                GetTrainerAmount(composer, context), [](int amount) { return amount * 100 / (amount + 1); });
        });
    return nullptr;
}

std::shared_ptr<Platform::IBindingVariable> StoreGroup::TryGetValueInternal(std::string_view key)
{
    return key == "hasDailyGift" ? Variable<bool>(GetHasDailyGift) : nullptr;
}

} // namespace ZUB
