#pragma once

#include "framework/screens/ScreenStackModel.h"
#include "views/battle/DefaultVirtualCamera.h"
#include "views/battle/InfiniteArena.h"
#include "views/battle/RollbackSimulationView.h"

namespace ZUB
{

class IBattleNetworkAndTimeUpdater;
class IObservableBattleDefinitionModel;

// Connects the battle that runs in the scope of the top screen to the scene: its views hear of every step of the
// simulation, the camera and the arena once a frame. Keeps loaded all that the battle can show, and says when that is
// there.
class RollbackSimulationPresenter final : public Platform::Component
{
public:
    using Screens = IObservableScreenStackModel::Screens;

    Platform::Ref<RollbackSimulationView> view;
    Platform::Ref<InfiniteArenaPresenter> infiniteArenaPresenter;
    Platform::Ref<DefaultVirtualCameraPresenter> defaultVirtualCameraPresenter;

    // The resolver is that of all views.
    void
    Present(Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens, Platform::Scope& resolver);
};

} // namespace ZUB
