#include "views/battle/RollbackSimulationPresenter.h"

#include "battle/content/BattleDefinition.h"
#include "battle/content/SimulationIds.h"
#include "battle/runtime/BattleControllers.h"
#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/BattleDrivers.h"
#include "player/settings/QualityConfig.h"
#include "propagator/ValueExtensions.h"
#include "simulation/BattleModel.h"
#include "views/battle/BattlePreload.h"
#include "views/battle/BattleTracker.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/framework/TopModel.h"

#include <chrono>

namespace ZUB
{
namespace
{

using Platform::Pose;
using Platform::Quaternion;
using Propagator::NodeGroupComposer;
using Screens = RollbackSimulationPresenter::Screens;
using SimulationModel = std::shared_ptr<IObservableBattleSimulationModel>;

// What the camera and the arena get from the simulation once a frame.
struct FrameValues
{
    template <typename T>
    using Property = std::shared_ptr<Platform::ReactiveProperty<T>>;

    Property<Pose> localPose;
    Property<Pose> targetPose;
    Property<bool> isLocalFelled;
    Property<bool> isTargetFelled;
    Property<float> shotShare;
    Property<int> targetIndex;
    Property<float> shownTick;
    Property<Platform::Vector3> middle;
    Property<Accent> accent;
    Property<bool> darkenArena;
};

using CardColor = std::function<Platform::Color(int cardId)>;

// Forwards each step of the simulation to the view first, then to the tracker.
void Forward(
    NodeGroupComposer& composer, const SimulationModel& model, int localBattlerIndex,
    const Platform::Ref<RollbackSimulationView>& view, const Platform::Ref<ClimaxCamera>& climaxCamera,
    const FrameValues& values, const CardColor& cardColor)
{
    using Clock = std::chrono::steady_clock;
    const auto tracker = std::make_shared<BattleTracker>(localBattlerIndex);
    const auto listen = [&](Platform::DisposableHandle subscription) {
        composer.DisposableObjects().Add(std::move(subscription));
    };
    listen(model->TickConfirmed().Subscribe([=](const ConfirmedTick& tick) {
        if (view)
            view->TickConfirmed(tick);
        tracker->TickConfirmed(tick);
    }));
    listen(model->TickPredicted().Subscribe([=](const PredictedTick& tick) {
        if (view)
            view->TickPredicted(tick);
        tracker->TickPredicted(tick);
    }));
    listen(model->RollbackToSnapshot().Subscribe([=] {
        if (view)
            view->RollbackToSnapshot();
        tracker->RollbackToSnapshot();
    }));
    listen(model->CreateSnapshot().Subscribe([=] {
        if (view)
            view->CreateSnapshot();
        tracker->CreateSnapshot();
    }));
    listen(model->CompleteFrame().Subscribe([=, last = Clock::now()](const BattleModel*) mutable {
        const Clock::time_point now = Clock::now();
        if (view)
            view->CompleteFrame(std::chrono::duration<float>(now - std::exchange(last, now)).count());
        tracker->CompleteFrame();
        const BattleTracker::Moment& moment = tracker->Current();
        values.localPose->SetValue(moment.local);
        values.targetPose->SetValue(moment.target);
        values.isLocalFelled->SetValue(moment.isLocalFelled);
        values.isTargetFelled->SetValue(moment.isTargetFelled);
        values.shotShare->SetValue(moment.shotShare);
        values.targetIndex->SetValue(tracker->TargetBattlerIndex());
        // The battle clock can go back slightly between two frames, but the camera's time mustn't.
        values.shownTick->SetValue(std::max(values.shownTick->Value(), moment.tick));
        values.middle->SetValue((moment.local.position + moment.target.position) * 0.5F);
        Accent accent = moment.accent;
        accent.color = cardColor(accent.cardId);
        values.accent->SetValue(accent);
        values.darkenArena->SetValue(accent.DarkensArena());
        if (view && climaxCamera)
            climaxCamera->Show(accent, *view);
    }));
    values.shownTick->SetValue(0); // a new battle starts at tick 0
}

} // namespace

void RollbackSimulationPresenter::Present(
    NodeGroupComposer& composer, const SharedValue<Screens>& screens, Platform::Scope& resolver)
{
    const auto isLoading = Propagator::SelectToValue(screens, composer, [](const Screens& current) {
        return current && !current->empty() &&
               current->back()->ControllerType() == Platform::TypeId::Of<BattleLoadingController>();
    });
    const auto definitionModel = TopModel<IObservableBattleDefinitionModel>(composer, screens);
    const auto simulationModel = TopModel<IObservableBattleSimulationModel>(composer, screens);
    const auto updater = TopModel<IBattleNetworkAndTimeUpdater>(composer, screens);

    const auto definition = Propagator::ExtractToValue(
        definitionModel, composer, [](const auto& model) -> SharedValue<std::shared_ptr<const BattleViewDefinition>> {
            return model ? model->BattleViewDefinition() : nullptr;
        });
    const auto mapper = Propagator::ExtractToValue(
        simulationModel, composer,
        [](const auto& model) -> SharedValue<std::shared_ptr<const ISimulationIdToAssetIdMapper>> {
            return model ? model->SimulationIdToAssetIdMapper() : nullptr;
        });
    PreloadBattle(composer, {isLoading, definition, mapper, updater}, resolver);

    const auto localIndex = Propagator::ExtractFromNotNullToValue(
        definitionModel, composer, [](const auto& model) { return model->LocalPlayerIndex(); });
    composer.FunctionNode(
        [=, view = view, fighters = resolver.Resolve<IAssetLoaderDatabase<IBattlerViewData>>(),
         recipes = resolver.Resolve<IAssetLoaderDatabase<EntityView::IPoseBuilderData>>()] {
            if (const auto current = definition->GetSilently(); current && view)
                view->Setup(current, localIndex->GetSilently(), fighters, recipes);
        },
        definition, localIndex);

    const FrameValues values{
        composer.ReactiveProperty(Pose{{-2, 0, 0}, Quaternion::FromDegrees({0, 90, 0})}),
        composer.ReactiveProperty(Pose{{2, 0, 0}, Quaternion::FromDegrees({0, -90, 0})}),
        composer.ReactiveProperty(false),
        composer.ReactiveProperty(false),
        composer.ReactiveProperty(0.0F),
        composer.ReactiveProperty(0),
        composer.ReactiveProperty(0.0F),
        composer.ReactiveProperty(Platform::Vector3()),
        composer.ReactiveProperty(Accent()),
        composer.ReactiveProperty(false)};
    const CardColor cardColor = [mapper, cards = resolver.Resolve<IAssetLoaderDatabase<CardBasicViewData>>()](
                                    int cardId) { return ColorOfCard(cardId, mapper->GetSilently().get(), *cards); };
    composer.SingleFactoryNode(
        simulationModel, localIndex,
        [=, view = view,
         climaxCamera = defaultVirtualCameraPresenter ? defaultVirtualCameraPresenter->view->climax : nullptr](
            NodeGroupComposer& child, const SimulationModel& model, int index) {
            if (model)
                Forward(child, model, index, view, climaxCamera, values, cardColor);
        });

    // Until the settings are known, the arena shows only what a slow phone can handle.
    const auto quality = TopModel<IObservableQualityConfig>(composer, screens);
    const auto enableFloorObjects = Propagator::ExtractFromNotNullToValue(
        quality, composer, [](const auto& config) { return config->EnvironmentQualityLevel(); });
    const auto enableEffects = Propagator::ExtractFromNotNullToValue(
        quality, composer, [](const auto& config) { return config->EnvironmentEffectsQualityLevel(); });

    // The order matters: the first presenter sets the camera's targets, the second updates the camera and the arena.
    if (defaultVirtualCameraPresenter)
        defaultVirtualCameraPresenter->Present(
            composer, {localIndex, composer.Convert(values.targetIndex), composer.Convert(values.localPose),
                       composer.Convert(values.targetPose), composer.Convert(values.isLocalFelled),
                       composer.Convert(values.isTargetFelled), composer.Convert(values.shotShare)});
    if (infiniteArenaPresenter)
        infiniteArenaPresenter->Present(
            composer,
            {composer.Convert(values.shownTick), composer.Convert(values.middle), composer.Convert(values.accent),
             composer.Convert(values.darkenArena), enableFloorObjects, enableEffects});
}

} // namespace ZUB
