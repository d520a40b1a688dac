#include "views/framework/AppView.h"

#include "framework/screens/Screens.h"
#include "metagame/PlayerData.h"
#include "platform/async/CompletionSource.h"
#include "platform/base/LogCapture.h"
#include "views/framework/SceneLoader.h"
#include "views/framework/TestScreens.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;
using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> s_told;

// Records when its scene begins and ends, and how many screens it shows.
struct Teller : ScenePresenter
{
    std::string name;

    void
    Present(NodeGroupComposer& composer, const SharedValue<Screens>& screens, const std::shared_ptr<Scope>&) override
    {
        s_told.push_back(name + " begins");
        composer.RegisterOnDispose([name = name] { s_told.push_back(name + " ends"); });
        composer.SmartFunctionNode([=, self = Ref(*this)](auto& subscriptions) {
            const Screens current = GetValue(subscriptions, screens);
            const std::string told = self->name + " " + (current ? std::to_string(current->size()) : "leaves");
            if (s_told.empty() || s_told.back() != told)
                s_told.push_back(told);
        });
    }
};

void BuildTeller(Scene& scene) { scene.AddObject("Presenter").Add<Teller>().name = scene.Name(); }

CompletionSource<>* s_battle = nullptr;
Task<> PrepareBattle(CancellationToken /*token*/) { co_await s_battle->GetTask(); }

constexpr SceneTemplate k_scenes[] = {
    {"Splash", BuildTeller}, {"Main", BuildTeller}, {"PreBattle", BuildTeller, PrepareBattle}};

struct AppViewTest : TestScreens
{
    AppViewTest() : TestScreens(k_scenes)
    {
        s_told.clear();
        s_battle = &battle;
    }

    std::vector<std::string> Take()
    {
        Pass(0.3);
        return std::exchange(s_told, {});
    }

    CompletionSource<> battle;
    AppView view{
        graph,
        *root,
        stack,
        {.scenes =
             {{Keys<LoginScreen, OptionsDialogScreen>(), ViewTransition::Cover, ShowScene("Splash")},
              {Keys<HomeScreen, OptionsDialogScreen>(), ViewTransition::Cover, ShowScene("Main")},
              {Keys<MatchmakerScreen, OptionsDialogScreen>(), ViewTransition::Cover, ShowScene("PreBattle")}}},
        {}};
};

TEST_F(AppViewTest, ReplacesOneSceneByTheNext)
{
    Push<LoginScreen>();
    EXPECT_THAT(Take(), ElementsAre("Splash begins", "Splash 1"));
    Push<HomeScreen>();
    EXPECT_THAT(Take(), ElementsAre("Splash leaves", "Splash ends", "Main begins", "Main 1"));
    Push<OptionsDialogScreen>();
    EXPECT_THAT(Take(), ElementsAre("Main 2")) << "a dialog belongs to the scene that it lies on";
    Pop();
    Pop();
    Pop();
    EXPECT_THAT(Take(), ElementsAre("Main leaves")) << "the last scene stays until another one comes";
    Push<OptionsDialogScreen>();
    EXPECT_THAT(Take(), ElementsAre("Main leaves", "Main ends", "Splash begins", "Splash 1"))
        << "alone, it takes the first";
}

TEST_F(AppViewTest, TheWantedSceneWins)
{
    Push<HomeScreen>();
    Take();
    Push<MatchmakerScreen>();
    EXPECT_THAT(Take(), ElementsAre("Main leaves"));
    Pop();
    EXPECT_THAT(Take(), ElementsAre("Main 1"));
    battle.TrySetResult();
    EXPECT_THAT(Take(), IsEmpty()) << "the scene that nobody wants any more never comes";

    Push<MatchmakerScreen>();
    EXPECT_THAT(Take(), ElementsAre("Main leaves", "Main ends", "PreBattle begins", "PreBattle 1"));
}

TEST_F(AppViewTest, LoadsAgainWhatAVisibleRunHasLost)
{
    battle.TrySetResult();
    Push<HomeScreen>();
    Take();
    Push<MatchmakerScreen>();
    // PreBattle's screen is popped in the very frame in which that scene is loaded.
    const auto tooLate = frames.On(FrameEvent::Update, [this] {
        if (pushed.size() == 2 && scenes.Active().Name() == "PreBattle")
            Pop();
    });
    Take();
    Pass(0.3);
    EXPECT_EQ(scenes.Active().Name(), "Main");
    Push<OptionsDialogScreen>();
    EXPECT_THAT(Take(), ElementsAre("Main 2"));
}

TEST_F(AppViewTest, KeepsThePlayersAvatar)
{
    view.Dispose();
    const KeepAvatar tell = [](NodeGroupComposer& composer, Scope&, const SharedValue<std::string>& address) {
        composer.FunctionNode([=] { s_told.push_back("avatar " + address->GetSilently()); }, address);
    };
    AppView other(graph, *root, stack, {.avatars = {tell}}, {});
    PlayerData player(graph, PriorityBands::scopes, frames);
    player.LoadBattlerViewData("heron.glb");
    Push<LoginScreen>(); // nobody is signed in
    EXPECT_THAT(Take(), ElementsAre("avatar "));
    Push<HomeScreen>(
        [&](ScopeBuilder& builder) { builder.RegisterInstance(std::ref(player)).As<IObservablePlayerData>(); });
    EXPECT_THAT(Take(), ElementsAre("avatar heron.glb"));
    Push<OptionsDialogScreen>(); // its scope has no player data
    EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(AppViewTest, LogsASceneThatCannotBeLoaded)
{
    Log::Capture log;
    view.Dispose();
    AppView other(
        graph, *root, stack, {.scenes = {{Keys<LoginScreen>(), ViewTransition::Cover, ShowScene("Nowhere")}}}, {});
    Push<LoginScreen>();
    Pass(1);
    EXPECT_THAT(log.Texts(Log::Level::Error), ElementsAre(testing::HasSubstr("Nowhere")));
}

} // namespace
} // namespace ZUB
