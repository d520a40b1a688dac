#pragma once

#include "framework/screens/ScreenStackModel.h"
#include "views/battle/DefaultVirtualCamera.h"
#include "views/battle/InfiniteArena.h"
#include "views/battle/RollbackSimulationView.h"

namespace ZUB
{

class IBattleNetworkAndTimeUpdater;
class IObservableBattleDefinitionModel;

// Connects the battle of the top screen's scope to the scene: the view gets every step of the simulation, the camera
// and the arena are updated once a frame. It also preloads the battle's content, and reports when that is ready.
class RollbackSimulationPresenter final : public Platform::Component
{
public:
    using Screens = IObservableScreenStackModel::Screens;

    Platform::Ref<RollbackSimulationView> view;
    Platform::Ref<InfiniteArenaPresenter> infiniteArenaPresenter;
    Platform::Ref<DefaultVirtualCameraPresenter> defaultVirtualCameraPresenter;

    // `resolver` is the scope of all views.
    void
    Present(Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens, Platform::Scope& resolver);
};

} // namespace ZUB
