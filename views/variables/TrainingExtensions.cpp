#include "views/variables/TrainingExtensions.h"

#include "framework/screens/TimeProvider.h"
#include "metagame/ITitleCatalog.h"
#include "views/content/ItemViewData.h"
#include "views/content/OrEmpty.h"
#include "views/variables/ModelValues.h"

namespace ZUB
{
namespace
{

using Platform::TimeSpan;
using Propagator::NodeGroupComposer;

template <typename T>
using InventoryMap = const IObservablePlayerInventory::SharedItems<T>& (IObservablePlayerInventory::*)() const;

template <typename T>
SharedValue<std::optional<T>> GetItem(
    NodeGroupComposer& composer, const SharedValue<std::string>& id,
    const ValueGetter<IObservablePlayerInventory>& inventoryGetter, InventoryMap<T> items)
{
    return ComposeFor<std::optional<T>>(
        composer,
        [items](NodeGroupComposer&, const auto& inventory, const std::string& key) {
            return key.empty() ? nullptr : Propagator::CreateAccessor((inventory.get()->*items)(), key);
        },
        inventoryGetter(composer), id);
}

template <typename T>
SharedValue<std::shared_ptr<Platform::LocalizedString>>
GetDisplayName(NodeGroupComposer& composer, const SharedValue<std::string>& id, IAssetLoaderCreator<T>& loader)
{
    return Propagator::Convert(loader.LoadAsset(composer, id), [](const std::shared_ptr<const T>& viewData) {
        const auto& name = OrEmpty(viewData).displayName;
        return name ? name : OrEmpty<T>(nullptr).displayName;
    });
}

} // namespace

namespace TrainingExtensions
{

OwnedTrainingValue GetTraining(
    NodeGroupComposer& composer, const SharedValue<std::string>& trainingItemInstanceId,
    const ValueGetter<IObservablePlayerInventory>& playerInventoryGetter)
{
    return GetItem<OwnedTraining>(
        composer, trainingItemInstanceId, playerInventoryGetter, &IObservablePlayerInventory::Trainings);
}

OwnedTrainingValue
GetRunningTraining(NodeGroupComposer& composer, const ValueGetter<IObservablePlayerInventory>& playerInventoryGetter)
{
    const auto inventory = playerInventoryGetter(composer);
    using Result = std::optional<OwnedTraining>;
    return Compute<Result>(composer, [=](auto& subscriptions) -> std::optional<Result> {
        const auto owned = GetValue(subscriptions, inventory);
        if (!owned)
            return {};
        for (const std::string& id : GetValue(subscriptions, owned->Trainings()))
            if (Result training = GetValue(subscriptions, owned->Trainings(), id); training && training->completionTime)
                return training;
        return {};
    });
}

SharedValue<TimeSpan> GetRemainingTime(
    NodeGroupComposer& composer, const OwnedTrainingValue& training,
    const ValueGetter<IObservableTitleCatalog>& titleCatalogGetter,
    const ValueGetter<IObservableTimeProvider>& timeProviderGetter)
{
    return ComposeFor<TimeSpan>(
        composer,
        [=](NodeGroupComposer& child, const std::optional<OwnedTraining>& owned) -> SharedValue<TimeSpan> {
            if (!owned->completionTime)
                return Propagator::SelectFromNotNullToValue(
                    titleCatalogGetter(child), child, [id = owned->itemId](const auto& catalog) -> TimeSpan {
                        const CatalogTraining* entry = catalog->Trainings().Find(id);
                        return std::chrono::seconds(entry ? entry->durationInSeconds : 0);
                    });
            const auto time = timeProviderGetter(child);
            return Compute<TimeSpan>(
                child, [time, end = *owned->completionTime](auto& subscriptions) -> std::optional<TimeSpan> {
                    const auto clock = GetValue(subscriptions, time);
                    if (!clock)
                        return {};
                    const TimeSpan rest = end - GetValue(subscriptions, clock->CurrentDateTime());
                    return std::chrono::ceil<std::chrono::seconds>(std::max(rest, TimeSpan()));
                });
        },
        training);
}

SharedValue<std::shared_ptr<Platform::LocalizedString>> GetTrainingName(
    NodeGroupComposer& composer, const SharedValue<std::string>& trainingItemId,
    IAssetLoaderCreator<TrainingViewData>& loader)
{
    return GetDisplayName(composer, trainingItemId, loader);
}

SharedValue<Platform::SharedList<Reward>> GetTrainingContents(
    NodeGroupComposer& composer, const OwnedTrainingValue& training,
    const ValueGetter<IObservableTitleCatalog>& titleCatalogGetter)
{
    using Contents = Platform::SharedList<Reward>;
    const auto catalog = titleCatalogGetter(composer);
    return Compute<Contents>(composer, [=](auto& subscriptions) -> std::optional<Contents> {
        const auto owned = GetValue(subscriptions, training);
        const auto items = GetValue(subscriptions, catalog);
        const CatalogTraining* entry = owned && items ? items->Trainings().Find(owned->itemId) : nullptr;
        return entry ? std::optional(Platform::MakeSharedList(entry->Contents())) : std::nullopt;
    });
}

} // namespace TrainingExtensions

namespace TrainerExtensions
{

SharedValue<std::optional<OwnedTrainer>> GetTrainer(
    NodeGroupComposer& composer, const SharedValue<std::string>& trainerItemId,
    const ValueGetter<IObservablePlayerInventory>& playerInventoryGetter)
{
    return GetItem<OwnedTrainer>(composer, trainerItemId, playerInventoryGetter, &IObservablePlayerInventory::Trainers);
}

SharedValue<std::shared_ptr<Platform::LocalizedString>> GetTrainerName(
    NodeGroupComposer& composer, const SharedValue<std::string>& trainerItemId,
    IAssetLoaderCreator<TrainerViewData>& loader)
{
    return GetDisplayName(composer, trainerItemId, loader);
}

} // namespace TrainerExtensions
} // namespace ZUB
