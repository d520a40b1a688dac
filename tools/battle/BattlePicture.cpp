#include "tools/battle/BattlePicture.h"

#include "battle/content/BattleDefinition.h"
#include "battle/content/SimulationIds.h"
#include "platform/assets/AssetFolder.h"
#include "platform/assets/Assets.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/File.h"
#include "platform/base/WaitFor.h"
#include "platform/cameras/CameraBrain.h"
#include "platform/drawing/Renderer.h"
#include "platform/frame/FrameLoop.h"
#include "platform/pictures/PictureAssets.h"
#include "platform/pixels/Pixels.h"
#include "platform/scene/Template.h"
#include "platform/scene/Turning.h"
#include "platform/stage/Figure.h"
#include "platform/stage/Stage.h"
#include "platform/ui/Interface.h"
#include "propagator/NodeGraph.h"
#include "simulation/BattleModel.h"
#include "views/battle/arena/Arena.h"
#include "views/battle/BattleTracker.h"
#include "views/battle/DefaultVirtualCamera.h"
#include "views/battle/InfiniteArena.h"
#include "views/battle/RollbackSimulationView.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/content/ViewContent.h"
#include "views/entities/EffectsRenderer.h"
#include "views/entities/EntityContent.h"

using namespace ZUB;
using namespace Platform;

namespace
{

constexpr int k_width = 720;
constexpr int k_height = 1280;

} // namespace

struct BattlePicture::State
{
    State(FrameLoop& frameLoop, Assets& assets, const std::string& title)
        : frames(frameLoop), interface(frameLoop, title, k_width, k_height),
          recipes(std::make_shared<AssetLoaderDatabase<EntityView::IPoseBuilderData>>(graph, intervals, assets)),
          fighters(std::make_shared<AssetLoaderDatabase<IBattlerViewData>>(graph, intervals, assets)),
          cards(std::make_shared<AssetLoaderDatabase<CardBasicViewData>>(graph, intervals, assets))
    {}

    void Frame(float seconds)
    {
        graph.Propagate(true);
        frames.Step(seconds);
    }

    void ShowFighters(const std::vector<std::string>& names)
    {
        const auto definition = std::make_shared<BattleViewDefinition>();
        for (const std::string& name : names)
            definition->battlerViews.push_back({name, name});
        view = &interface.scenes.Active().AddObject("Battle").Add<RollbackSimulationView>();
        view->Setup(definition, 0, fighters, recipes);
    }

    void Load(const Assets& assets, const std::vector<std::string>& names)
    {
        for (const std::string& card : ids->GetCardIds())
            requests.push_back(cards->RequestAsset(card));
        const std::vector<std::string> shown = RecipesOf(*ids);
        for (const std::string& id : shown)
            requests.push_back(recipes->RequestAsset(id));
        const auto isThere = [&] {
            return std::ranges::all_of(
                       shown,
                       [&](const std::string& id) {
                           return !assets.Has<EntityView::IPoseBuilderData>(id) || recipes->GetAsset(id);
                       }) &&
                   std::ranges::all_of(
                       ids->GetCardIds(), [&](const std::string& card) { return cards->GetAsset(card) != nullptr; }) &&
                   std::ranges::all_of(
                       names, [&](const std::string& name) { return fighters->GetAsset(name) != nullptr; });
        };
        WaitFor("the battle's recipes and fighters", isThere, [this] { Frame(1.0F / 60); });
    }

    void Build(const ArenaLook* look)
    {
        Scene& scene = interface.scenes.Active();
        camera = &Instantiate(k_defaultVirtualCamera);
        SceneObject& object = scene.AddObject("Output");
        output = &object.Add<Camera>();
        {
            const Building building;
            arena = &scene.AddObject("Arena").Add<InfiniteArenaView>();
            arena->outputCamera = output;
            arena->battleCamera = object.Add<CameraBrain>();
            if (look)
                AddArena(scene, *look, *arena);
        }
        scene.AddObject("Effects").Add<EffectsRenderer>().camera = output;
    }

    void Follow(IObservableBattleSimulationModel& model)
    {
        const auto add = [&](DisposableHandle subscription) { subscriptions.push_back(std::move(subscription)); };
        add(model.TickConfirmed().Subscribe([this](const ConfirmedTick& tick) {
            view->TickConfirmed(tick);
            tracker.TickConfirmed(tick);
        }));
        add(model.TickPredicted().Subscribe([this](const PredictedTick& tick) {
            view->TickPredicted(tick);
            tracker.TickPredicted(tick);
        }));
        add(model.RollbackToSnapshot().Subscribe([this] {
            view->RollbackToSnapshot();
            tracker.RollbackToSnapshot();
        }));
        add(model.CreateSnapshot().Subscribe([this] {
            view->CreateSnapshot();
            tracker.CreateSnapshot();
        }));
        add(model.CompleteFrame().Subscribe([this](const BattleModel*) { view->CompleteFrame(1.0F / 60); }));
    }

    FrameLoop& frames;
    Interface interface;
    AudioMixer mixer{frames};
    Propagator::NodeGraph graph;
    const AssetLoaderPriorityIntervals intervals{{1, 1000}, {1000, 2000}};
    std::shared_ptr<AssetLoaderDatabase<EntityView::IPoseBuilderData>> recipes;
    std::shared_ptr<AssetLoaderDatabase<IBattlerViewData>> fighters;
    std::shared_ptr<AssetLoaderDatabase<CardBasicViewData>> cards;
    std::shared_ptr<const ISimulationIdToAssetIdMapper> ids;
    std::vector<DisposableHandle> requests;

    RollbackSimulationView* view = nullptr;
    BattleTracker tracker{0};
    DefaultVirtualCameraView* camera = nullptr;
    InfiniteArenaView* arena = nullptr;
    float darkenArenaFactor = 0;
    Camera* output = nullptr;
    std::vector<DisposableHandle> subscriptions;
};

BattlePicture::BattlePicture(
    FrameLoop& frames, Assets& assets, IObservableBattleSimulationModel& model,
    const std::vector<std::string>& fighters, const ArenaLook* arena)
    : _state(std::make_unique<State>(frames, assets, "Battle"))
{
    Renderer& renderer = _state->interface.renderer; // uses the same anti-aliasing as the game
    renderer.SetEdgeSmoothing(!renderer.HasGraphicsCard());
    renderer.SetSamples(4);
    RegisterEntityContent(assets, OpenEntityContent());
    RegisterPictures(
        assets,
        std::make_shared<AssetFolder>("content/textures", std::initializer_list<std::string_view>{".png", ".jpg"}));
    RegisterViewContent(assets);

    _state->ids = model.SimulationIdToAssetIdMapper()->GetSilently();
    _state->ShowFighters(fighters);
    _state->Load(assets, fighters);
    _state->Build(arena);
    _state->Follow(model);
}

BattlePicture::~BattlePicture() = default;

void BattlePicture::Show(float seconds, bool isDrawn)
{
    State& state = *_state;
    // Reads the confirmed state, because deliberate mispredictions must not move the camera.
    const BattleTracker::Moment& moment = state.tracker.Confirmed();
    state.camera->SetSourceAndTarget(moment.local, moment.target);
    state.camera->SetFelled(moment.isLocalFelled, moment.isTargetFelled);
    state.camera->SetShot(moment.shotShare);
    Accent accent = moment.accent;
    accent.color = ColorOfCard(accent.cardId, state.ids.get(), *state.cards);
    state.camera->climax->Show(accent, *state.view);
    state.darkenArenaFactor = NextDarkenArenaFactor(state.darkenArenaFactor, accent.DarkensArena());
    state.arena->UpdateArena(
        moment.tick, (moment.local.position + moment.target.position) * 0.5F, accent, state.darkenArenaFactor);
    state.output->SetEnabled(isDrawn);
    state.Frame(seconds);
}

void BattlePicture::Save(const std::string& path) const
{
    WriteFile(path, EncodePng(_state->interface.renderer.Capture()));
}

bool BattlePicture::IsClimax() const
{
    const Accent::Kind kind = _state->tracker.Confirmed().accent.kind;
    return kind == Accent::Kind::Super || kind == Accent::Kind::KO;
}

Pixels BattlePicture::Shoot(Vector3 from, Vector3 at, float fieldOfView)
{
    SceneObject& output = _state->output->Object();
    output.SetLocalPosition(from);
    output.SetLocalRotation(LookRotation(at - from));
    _state->output->SetFieldOfView(fieldOfView);
    _state->Frame(0);
    return _state->interface.renderer.Capture();
}

Platform::Scene& BattlePicture::GetScene() { return _state->interface.scenes.Active(); }

BattlerEntityViewElement& BattlePicture::BodyOf(int battler) { return *_state->view->BodyOf(battler); }
