#include "views/battle/scene/BattleMusic.h"

#include "battle/runtime/BattleControllers.h"
#include "battle/runtime/BattleSimulationModel.h"
#include "battle/runtime/ScoreModel.h"
#include "framework/screens/Screens.h"
#include "platform/audio/AudioClip.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/tween/Tweens.h"
#include "propagator/TestGraph.h"
#include "simulation/BattleModel.h"
#include "views/battle/scene/Score.h"
#include "views/battle/TestBattleView.h"
#include "views/framework/Music.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

// Records which sounds are requested, and loads the same one for all.
struct Playlist final : IAssetLoaderCreator<Platform::AudioClip>
{
    std::vector<std::string> names;
    Asset clip;

    std::shared_ptr<Propagator::IValue<Asset>>
    LoadAsset(Propagator::NodeGroupComposer& composer, const AssetId& assetId) override
    {
        composer.FunctionNode([this, assetId] { names.push_back(assetId->GetSilently()); }, assetId);
        return Propagator::ConstantValue::Create(clip);
    }
    std::shared_ptr<Propagator::IValue<Platform::AssetLoadStatus>>
    GetLoadingStatus(Propagator::NodeGroupComposer&, const AssetId&) override
    {
        return nullptr;
    }
};

TEST(BattleMusicTest, BeatsFasterInTheLastTenSeconds_AndFadesOutAfterADraw)
{
    TestBattleView shown(0);
    const Platform::Tweens tweens(shown.frames);
    Propagator::TestGraph graph;
    ScreenStackModel screens(graph.graph, {1, 1000});
    BattleSimulationModel simulation(graph.graph, {1000, 2000}, shown.jobs);
    ScoreModel score(graph.graph, {2000, 3000});
    Playlist playlist;
    const auto views = Platform::Scope::Create("Views", [&](Platform::ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(playlist)).As<IAssetLoaderCreator<Platform::AudioClip>>();
    });
    const auto battle = Platform::Scope::Create("Battle", [&](Platform::ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref<IObservableBattleSimulationModel>(simulation));
        builder.RegisterInstance(std::ref<IObservableScoreModel>(score));
    });
    const auto screen = screens.PushScreen(Platform::TypeId::Of<BattleController>(), battle);
    auto& music = AddMusic(shown.scenes.Active().AddObject("Music"));
    graph.Build([&](auto& composer) { PresentBattleMusic(composer, screens.ScreenStack(), music, *views); });

    // A rollback across the threshold doesn't restart anything.
    for (const double secondsLeft : {60.0, 11.0, 10.95, 11.05, 5.0})
    {
        simulation.CreateBattleModel(
            {}, BattleInitialSettings(false, false, 1000, 0, static_cast<int>(secondsLeft * 60)),
            shown.battle.BattleInputs(), shown.database, BattleSimulationDatabasesCreator());
        graph.graph.Propagate(true);
    }
    EXPECT_THAT(playlist.names, testing::ElementsAre("FightTheme", "LastSeconds"));

    score.SetBattleResult({.resultType = BattleResult::ResultTypes::Draw});
    const auto result = screens.PushScreen(Platform::TypeId::Of<BattleResultScreen>(), battle);
    graph.graph.Propagate(true);
    for (int frame = 0; frame < 180; ++frame)
        shown.frames.Step(1.0 / 60);
    EXPECT_EQ(music.Volume(), 0) << "or two pieces are heard at once";
    const auto nextFight = screens.PushScreen(Platform::TypeId::Of<BattleLoadingController>(), battle);
    graph.graph.Propagate(true);
    EXPECT_EQ(music.Volume(), 1);
}

TEST(BattleMusicTest, TheScoresMusicBeginsWhenTheClosingThemeEnds)
{
    TestBattleView shown(0);
    const Platform::Tweens tweens(shown.frames);
    Propagator::TestGraph graph;
    Playlist playlist;
    playlist.clip = std::make_shared<Platform::AudioClip>(1000, 1, std::vector<std::int16_t>(12000)); // 12 seconds
    const auto views = Platform::Scope::Create("Views", [&](Platform::ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(playlist)).As<IAssetLoaderCreator<Platform::AudioClip>>();
    });
    OwnFighter fighter;
    fighter.music = AddMusic(shown.scenes.Active().AddObject("Music"));
    graph.Build([&](auto& composer) { fighter.PlayMusicAfter(composer, "Defeat", views); });
    graph.graph.Propagate(true);
    const auto volumeAfter = [&](int seconds) {
        for (int frame = 0; frame < 60 * seconds; ++frame)
            shown.frames.Step(1.0 / 60);
        return fighter.music->Volume();
    };
    EXPECT_EQ(volumeAfter(10), 0);
    EXPECT_EQ(volumeAfter(5), 1);
}

} // namespace
} // namespace ZUB
