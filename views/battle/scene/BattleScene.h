#pragma once

#include "platform/scene/Scenes.h"
#include "views/framework/SceneLoader.h"

namespace Platform
{
class AudioSource;
}

namespace ZUB
{

class FloatingMessagePresenter;
class InternetConnectionWarningPresenter;
class PrintedArena;
class RollbackSimulationPresenter;

// Shows a battle from the loading screen to the score: the fight on the stage, and the screens above it.
class BattlePresenter : public ScenePresenter
{
public:
    Platform::Ref<Platform::SceneObject> uiRoot;
    Platform::Ref<RollbackSimulationPresenter> rollbackSimulationPresenter;
    Platform::Ref<PrintedArena> arena;
    Platform::Ref<FloatingMessagePresenter> floatingMessage;
    Platform::Ref<InternetConnectionWarningPresenter> internetConnectionWarning;
    Platform::Ref<Platform::AudioSource> music;

    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<Screens>& screens,
        const std::shared_ptr<Platform::Scope>& scope) override;
};

void BuildForest(Platform::Scene& scene);
void BuildForestLow(Platform::Scene& scene);
void BuildTraining(Platform::Scene& scene);
void BuildTrainingLow(Platform::Scene& scene);
inline constexpr Platform::SceneTemplate k_battleScenes[] = {
    {"Forest", BuildForest},
    {"ForestLow", BuildForestLow},
    {"Training", BuildTraining},
    {"TrainingLow", BuildTrainingLow},
};

// Maps a battle's screens to its scene, for the root presenter.
PresenterExtension BattleExtension();

} // namespace ZUB
