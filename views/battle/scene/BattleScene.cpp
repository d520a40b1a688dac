#include "views/battle/scene/BattleScene.h"

#include "battle/content/BattleSettings.h"
#include "battle/runtime/BattleControllers.h"
#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "framework/screens/Screens.h"
#include "platform/cameras/CameraBrain.h"
#include "platform/stage/Stage.h"
#include "player/settings/QualityConfig.h"
#include "simulation/BattleModel.h"
#include "views/battle/arena/Arena.h"
#include "views/battle/DefaultVirtualCamera.h"
#include "views/battle/hud/BattleHUD.h"
#include "views/battle/hud/HUDSound.h"
#include "views/battle/InfiniteArena.h"
#include "views/battle/RollbackSimulationPresenter.h"
#include "views/battle/scene/BattleMusic.h"
#include "views/battle/scene/Loading.h"
#include "views/battle/scene/Score.h"
#include "views/common/Dialog.h"
#include "views/common/FloatingMessage.h"
#include "views/common/InternetConnectionWarning.h"
#include "views/common/SceneCanvas.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/AvatarRenderData.h"
#include "views/entities/EffectsRenderer.h"
#include "views/framework/Music.h"
#include "views/framework/TopModel.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

// Maps each screen to the presenter that shows it.
const std::vector<PresenterExtension>& Rows()
{
    static const std::vector<PresenterExtension> s_rows{
        {Keys<BattleLoadingController>(), ViewTransition::None, Show<k_loading>},
        {Keys<BattleScreen>(), ViewTransition::None, Show<k_battleHUD>},
        {Keys<BattleResultScreen>(), ViewTransition::None, Show<k_score>},
        {Keys<BattleTutorialCompleteScreen>(), ViewTransition::None, Show<k_tutorialComplete>},
        {Keys<OptionsDialogScreen>(), ViewTransition::Cover, ShowBriefDialog},
    };
    return s_rows;
}

void BuildBattle(Scene& scene, const ArenaLook& look)
{
    SceneObject& canvas = AddSceneCanvas(scene, "Battle");
    auto& presenter = canvas.Add<BattlePresenter>();
    presenter.uiRoot = canvas.AddChild("Screens", Fill());
    presenter.floatingMessage = Instantiate(k_floatingMessage, canvas);
    // Messages float above the stamina bar and beside the guard button, where they hide neither fighter.
    Place{{0, 0}, {1, 0}, {0.5F, 0.5F}, {-86, 540}, {-268, 104}}.Apply(presenter.floatingMessage->Object());
    presenter.internetConnectionWarning = Instantiate(k_internetConnectionWarning, canvas);

    presenter.music = AddMusic(canvas);

    SceneObject& output = scene.AddObject("Output");
    auto& camera = output.Add<Camera>();
    auto& brain = output.Add<CameraBrain>();
    scene.AddObject("Effects").Add<EffectsRenderer>().camera = camera;

    // The arena stays inactive until its view has the cameras, which the view needs on activation.
    SceneObject& arena = scene.AddObject("Arena");
    arena.SetActive(false);
    auto& arenaView = arena.Add<InfiniteArenaView>();
    arenaView.battleCamera = brain;
    arenaView.outputCamera = camera;
    presenter.arena = AddArena(scene, look, arenaView);
    arena.SetActive(true);
    auto& arenaPresenter = arena.Add<InfiniteArenaPresenter>();
    arenaPresenter.view = arenaView;

    SceneObject& usualCamera = scene.AddObject("Usual camera");
    auto& cameraPresenter = usualCamera.Add<DefaultVirtualCameraPresenter>();
    cameraPresenter.view = BuildDefaultVirtualCamera(usualCamera);

    SceneObject& fight = scene.AddObject("Fight");
    auto& simulation = fight.Add<RollbackSimulationPresenter>();
    simulation.view = fight.Add<RollbackSimulationView>();
    simulation.infiniteArenaPresenter = arenaPresenter;
    simulation.defaultVirtualCameraPresenter = cameraPresenter;
    presenter.rollbackSimulationPresenter = simulation;
}

// Sets the mood for the top screen's battle. ChangingMood is static, because it has to remember the previous battle.
void PresentMood(NodeGroupComposer& composer, const SharedValue<Screens>& screens, const Ref<PrintedArena>& arena)
{
    composer.FunctionNode(
        [=] {
            const Screens current = screens->GetSilently();
            const auto settings =
                current && !current->empty() ? current->back()->Container()->TryResolve<BattleSettings>() : nullptr;
            if (!settings || !arena)
                return;
            static ChangingMood s_mood;
            arena->SetMood(s_mood.In(settings->battleDefinition));
            arena->Turn(SceneryAngleOf(settings->battleDefinition));
        },
        screens);
}

// Hides the floating messages after the last blow.
void HideAtTheEnd(NodeGroupComposer& composer, const SharedValue<Screens>& screens, SceneObject& message)
{
    const auto simulation = TopModel<IObservableBattleSimulationModel>(composer, screens);
    const auto isOver = composer.ReactiveProperty(false);
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const auto model = GetValue(subscriptions, simulation);
        const auto battle = model ? GetValue(subscriptions, model->BattleModel()) : nullptr;
        isOver->SetValue(battle && battle->BattleState().coreState.globalBattleState.tickType >= TickType::KOPause);
    });
    const auto ends = composer.Convert(isOver);
    composer.FunctionNode(
        [=, message = Ref(message)] {
            if (message && ends->GetSilently())
                message->SetActive(false);
        },
        ends);
}

// Puts the connection warning where it covers neither the fight's clock nor the faces on the loading screen.
void PlaceWarning(NodeGroupComposer& composer, const SharedValue<Screens>& screens, SceneObject& warning)
{
    constexpr float k_belowHits = 392;
    composer.FunctionNode(
        [=, warning = Ref(warning)] {
            const Screens current = screens->GetSilently();
            const bool isFight =
                current && !current->empty() && current->back()->ControllerType() == TypeId::Of<BattleScreen>();
            if (warning)
                warning->SetAnchoredPosition({0, isFight ? -k_belowHits : -Space::usual});
        },
        screens);
}

} // namespace

void BattlePresenter::Present(
    NodeGroupComposer& composer, const SharedValue<Screens>& screens, const std::shared_ptr<Scope>& scope)
{
    // Keeps the portraits loaded before and while the loading screen shows them.
    const auto definition = TopModel<IObservableBattleDefinitionModel>(composer, screens);
    const auto portraits = scope->Resolve<IAssetLoaderDatabase<LoadingAvatarRenderData>>();
    for (const bool isOpponent : {false, true})
        composer.DisposableObjects().Add(portraits->RequestAsset(AvatarAddress(composer, definition, isOpponent)));

    PresentMood(composer, screens, arena);
    rollbackSimulationPresenter->Present(composer, screens, *scope);
    floatingMessage->Present(composer, screens);
    HideAtTheEnd(composer, screens, floatingMessage->Object());
    internetConnectionWarning->Present(composer, screens, *scope);
    PlaceWarning(composer, screens, internetConnectionWarning->Object());
    PresentBattleMusic(composer, screens, music, *scope);
    for (const auto& [clip, source] : arena->voices->sounds)
        LoadSound(composer, clip, source, *scope);
    PresentScreens(composer, screens, Rows(), scope, uiRoot);
}

void BuildForest(Scene& scene) { BuildBattle(scene, {.place = ArenaLook::Place::Forest}); }
void BuildForestLow(Scene& scene) { BuildBattle(scene, {.place = ArenaLook::Place::Forest, .isDetailed = false}); }
void BuildTraining(Scene& scene) { BuildBattle(scene, {.place = ArenaLook::Place::Hall}); }
void BuildTrainingLow(Scene& scene) { BuildBattle(scene, {.place = ArenaLook::Place::Hall, .isDetailed = false}); }

PresenterExtension BattleExtension()
{
    std::vector<TypeId> keys = KeysOf(Rows());
    keys.push_back(TypeId::Of<BattleController>()); // always below the other screens; shown by the scene itself
    const SceneChoice choose = [](auto& subscriptions, const Screens& screens) -> std::optional<std::string> {
        if (!screens || screens->empty())
            return {};
        Scope& battle = *screens->back()->Container();
        const auto model = battle.TryResolve<IObservableBattleDefinitionModel>();
        const auto definition = model ? GetValue(subscriptions, model->BattleViewDefinition()) : nullptr;
        if (!definition)
            return {};
        const auto quality = battle.TryResolve<IObservableQualityConfig>();
        const bool isDetailed = !quality || GetValue(subscriptions, quality->EnvironmentQualityLevel());
        return definition->battleArena + (isDetailed ? "" : "Low");
    };
    return {std::move(keys), ViewTransition::Cover, ShowScene(choose)};
}

} // namespace ZUB
