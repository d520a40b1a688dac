#include "battle/runtime/BattleControllers.h"
#include "battle/runtime/BattleDefinitionModel.h"
#include "platform/container/ScopeBuilder.h"
#include "propagator/TestGraph.h"
#include "views/battle/RollbackSimulationPresenter.h"
#include "views/battle/TestBattleView.h"
#include "views/content/CardViewData.h"

#include <gtest/gtest.h>

#include <chrono>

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

struct PresenterTest : testing::Test
{
    PresenterTest()
    {
        // Cards are there at once.
        const auto cards = std::make_shared<Platform::AssetFolder>(
            "content/battle/cards", std::initializer_list<std::string_view>{".json"});
        shown.assets.Register<CardBasicViewData>(
            cards, [](const std::string&) { return std::make_shared<CardBasicViewData>(); });
        views = Platform::Scope::Create("Views", [&](Platform::ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(graph.graph));
            builder.RegisterInstance(AssetLoaderPriorityIntervals{{9000, 10000}, {2000000000, 2000001000}});
            builder.RegisterInstance(std::ref(shown.assets));
            builder.Register<AssetLoaderDatabase<CardBasicViewData>>()
                .As<IAssetLoaderCreator<CardBasicViewData>, IAssetLoaderDatabase<CardBasicViewData>>();
            RegisterEntityLoaders(builder);
        });
        battleScope = Platform::Scope::Create("Battle", [&](Platform::ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(definition)).As<IObservableBattleDefinitionModel>();
            builder.RegisterInstance(std::ref(simulation)).As<IObservableBattleSimulationModel>();
            builder.RegisterInstance(std::ref(updater)).As<IBattleNetworkAndTimeUpdater>();
        });
        presenter.view = shown.view;
        Propagator::AutoPriorityProvider provider({10000, 2000000000});
        Propagator::NodeGroupComposer composer(graph.graph, provider, group);
        presenter.Present(composer, screens.ScreenStack(), *views);
    }
    ~PresenterTest() override { group.Dispose(); }

    void Frames(int count)
    {
        for (int i = 0; i < count; ++i)
        {
            graph.graph.Propagate(true);
            shown.frames.Step(1.0 / 60);
        }
    }

    TestBattleView shown{0};
    Propagator::TestGraph graph;
    ScreenStackModel screens{graph.graph, {1, 1000}};
    BattleDefinitionModel definition{graph.graph, {1000, 2000}};
    BattleSimulationModel simulation{graph.graph, {2000, 3000}, shown.jobs};
    CountingUpdater updater;
    std::shared_ptr<Platform::Scope> views;
    std::shared_ptr<Platform::Scope> battleScope;
    Platform::CompositeDisposable group;
    RollbackSimulationPresenter& presenter =
        shown.scenes.Active().AddObject("Presenter").Add<RollbackSimulationPresenter>();
};

TEST_F(PresenterTest, IsReady_OnceAllIsThere_AndNotBeforeAnybodyKnowsWhatThatIs)
{
    const auto screen = screens.PushScreen(Platform::TypeId::Of<BattleLoadingController>(), battleScope);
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
    const auto patience = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (updater.timesReady == 0 && std::chrono::steady_clock::now() < patience)
        Frames(1);                    // files are read on other threads
    EXPECT_GT(updater.timesReady, 0); // though nobody has an avatar called "Nobody"
}

} // namespace
} // namespace ZUB
