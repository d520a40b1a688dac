#include "battle/runtime/BattleControllers.h"
#include "battle/runtime/BattleDefinitionModel.h"
#include "platform/base/WaitFor.h"
#include "platform/container/ScopeBuilder.h"
#include "propagator/TestGraph.h"
#include "simulation/BattleModel.h"
#include "views/battle/RollbackSimulationPresenter.h"
#include "views/battle/TestArenaPicture.h"
#include "views/battle/TestBattleView.h"
#include "views/content/CardViewData.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

struct CountingUpdater final : IBattleNetworkAndTimeUpdater
{
    int timesReady = 0;

    void SetReadyToStart() override { ++timesReady; }
    AdjustedTime UpdateAndGetAdjustedTime() override { return {}; }
    void SendMessages() override {}
};

constexpr Platform::Color k_cardColor{0, 0, 1, 1};

struct PresenterTest : testing::Test
{
    PresenterTest()
    {
        // All cards are loaded at once, and have the same colour.
        CardBasicViewData cardData;
        cardData.initialStance = std::make_shared<StanceViewData>(StanceViewData{.color = k_cardColor});
        const auto cards = std::make_shared<Platform::AssetFolder>(
            "content/battle/cards", std::initializer_list<std::string_view>{".json"});
        shown.assets.Register<CardBasicViewData>(
            cards, [cardData](const std::string&) { return std::make_shared<CardBasicViewData>(cardData); });
        views = Platform::Scope::Create("Views", [&](Platform::ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(graph.graph));
            builder.RegisterInstance(AssetLoaderPriorityIntervals{{9000, 10000}, {2000000000, 2000001000}});
            builder.RegisterInstance(std::ref(shown.assets));
            builder.Register<AssetLoaderDatabase<CardBasicViewData>>()
                .As<IAssetLoaderCreator<CardBasicViewData>, IAssetLoaderDatabase<CardBasicViewData>>();
            RegisterEntityLoaders(builder);
        });
        shown.subscriptions.clear(); // because the presenter forwards the simulation's events instead
        presenter.view = shown.view;
        auto& cameraPresenter =
            shown.scenes.Active().AddObject("Camera presenter").Add<DefaultVirtualCameraPresenter>();
        cameraPresenter.view = camera;
        presenter.defaultVirtualCameraPresenter = cameraPresenter;
        {
            const Platform::Building building;
            Platform::SceneObject& output = shown.scenes.Active().AddObject("Output");
            auto& arena = shown.scenes.Active().AddObject("Arena").Add<InfiniteArenaView>();
            arena.outputCamera = output.Add<Platform::Camera>();
            arena.battleCamera = output.Add<Platform::CameraBrain>();
            arena.picture = picture;
            auto& arenaPresenter = arena.Object().Add<InfiniteArenaPresenter>();
            arenaPresenter.view = arena;
            presenter.infiniteArenaPresenter = arenaPresenter;
        }
        Propagator::AutoPriorityProvider provider({10000, 2000000000});
        Propagator::NodeGroupComposer composer(graph.graph, provider, group);
        presenter.Present(composer, screens.ScreenStack(), *views);
    }
    ~PresenterTest() override { group.Dispose(); }

    std::shared_ptr<Platform::Scope> ScopeOf(IObservableBattleSimulationModel& simulation)
    {
        return Platform::Scope::Create("Battle", [&](Platform::ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(definition)).As<IObservableBattleDefinitionModel>();
            builder.RegisterInstance(std::ref(simulation));
            builder.RegisterInstance(std::ref(updater)).As<IBattleNetworkAndTimeUpdater>();
        });
    }

    void Frames(int count)
    {
        for (int i = 0; i < count; ++i)
        {
            graph.graph.Propagate(true);
            shown.frames.Step(1.0 / 60);
        }
    }

    TestBattleView shown{0, 180, "SpinKick"}; // a card that any other card can follow in a super
    Propagator::TestGraph graph;
    ScreenStackModel screens{graph.graph, {1, 1000}};
    BattleDefinitionModel definition{graph.graph, {1000, 2000}};
    CountingUpdater updater;
    std::shared_ptr<Platform::Scope> views;
    Platform::CompositeDisposable group;
    ShownAccent& picture = shown.scenes.Active().AddObject("Picture").Add<ShownAccent>();
    DefaultVirtualCameraView& camera = Instantiate(k_defaultVirtualCamera);
    RollbackSimulationPresenter& presenter =
        shown.scenes.Active().AddObject("Presenter").Add<RollbackSimulationPresenter>();
};

TEST_F(PresenterTest, ASuperIsAnsweredInItsCardsColour)
{
    definition.SetBattleView(
        std::make_shared<BattleViewDefinition>(BattleViewDefinition{{{"Ada", "Ember"}, {"Bo", "Anvil"}}, ""}), 0, true);
    const auto screen = screens.PushScreen(Platform::TypeId::Of<BattleController>(), ScopeOf(shown.battle.Model()));
    const auto cards = views->Resolve<IAssetLoaderDatabase<CardBasicViewData>>();
    while (!cards->GetAsset(shown.database.GetCardIds().back()))
        Frames(1);
    const auto phase = [&] { return shown.battle.Model().GetCurrentTickType(); };
    for (int tick = 0; tick < 3600 && phase() != TickType::SuperActivation; ++tick)
    {
        shown.battle.Step();
        Frames(1);
        if (phase() == TickType::Intro)
            EXPECT_EQ(picture.accent.kind, Accent::Kind::None);
    }
    ASSERT_EQ(phase(), TickType::SuperActivation) << "nobody has played a super";
    Frames(2);
    EXPECT_EQ(picture.accent.kind, Accent::Kind::Super);
    EXPECT_EQ(picture.accent.color, k_cardColor);
    EXPECT_GT(picture.darkness, 0);
    EXPECT_LT(picture.darkness, 1) << "nothing is to be seen of its coming";
    for (int tick = 0; tick < 6; ++tick)
    {
        shown.battle.Step();
        Frames(1);
    }
    EXPECT_EQ(picture.darkness, 1);
}

TEST_F(PresenterTest, TheCameraFollowsTheFight)
{
    const auto screen = screens.PushScreen(Platform::TypeId::Of<BattleController>(), ScopeOf(shown.battle.Model()));
    definition.SetBattleView(
        std::make_shared<BattleViewDefinition>(BattleViewDefinition{{{"Ada", "Ember"}, {"Bo", "Anvil"}}, ""}), 1, true);
    for (int tick = 0; tick < 600; ++tick)
    {
        shown.battle.Step();
        Frames(1);
    }
    const auto& battlers = shown.battle.Model().GetBattleModel()->BattleState().coreState.battlers;
    EXPECT_EQ(camera.sourceReference->WorldPosition(), FromHorizontalToFloat3(battlers[1].position.value));
    EXPECT_EQ(camera.targetReference->WorldPosition(), FromHorizontalToFloat3(battlers[0].position.value));
}

TEST_F(PresenterTest, IsNotReadyWhileContentLoads_ThatWasKnownFromTheStart)
{
    definition.SetBattleView(
        std::make_shared<BattleViewDefinition>(BattleViewDefinition{{{"Ada", "Ember"}, {"Bo", "Anvil"}}, ""}), 0, true);
    BattleSimulationModel simulation(graph.graph, {2000, 3000}, shown.jobs);
    simulation.SetSimulationIdToAssetIdMapper({std::shared_ptr<void>(), &shown.database});
    const auto screen = screens.PushScreen(Platform::TypeId::Of<BattleLoadingController>(), ScopeOf(simulation));
    Frames(2);
    EXPECT_EQ(updater.timesReady, 0);
}

TEST_F(PresenterTest, IsReady_OnceAllIsThere_AndNotBeforeAnybodyKnowsWhatThatIs)
{
    BattleSimulationModel simulation(graph.graph, {2000, 3000}, shown.jobs);
    const auto screen = screens.PushScreen(Platform::TypeId::Of<BattleLoadingController>(), ScopeOf(simulation));
    Frames(20);
    EXPECT_EQ(updater.timesReady, 0);
    definition.SetBattleView(
        std::make_shared<BattleViewDefinition>(BattleViewDefinition{{{"Ada", "Ember"}, {"Bo", "Nobody"}}, ""}), 0,
        true);
    Frames(20);
    EXPECT_EQ(updater.timesReady, 0); // the simulation's content isn't known yet
    simulation.SetSimulationIdToAssetIdMapper({std::shared_ptr<void>(), &shown.database});
    Frames(2);
    EXPECT_EQ(updater.timesReady, 0);
    // The avatar "Nobody" doesn't exist, but failed loads don't delay the start.
    Platform::WaitFor("the battle's content", [this] { return updater.timesReady > 0; }, [this] { Frames(1); });
}

} // namespace
} // namespace ZUB
