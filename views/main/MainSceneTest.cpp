#include "views/main/MainScene.h"

#include "framework/messaging/MenuMessages.h"
#include "framework/screens/BattlerCameraModel.h"
#include "framework/screens/DialogViewData.h"
#include "framework/screens/PendingAnimationModel.h"
#include "framework/screens/Screens.h"
#include "framework/screens/TimeProvider.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/Preferences.h"
#include "platform/localization/Localization.h"
#include "platform/reactive/ReactiveProperty.h"
#include "platform/ui/Button.h"
#include "views/common/Dialog.h"
#include "views/common/DialogContent.h"
#include "views/content/ViewContent.h"
#include "views/entities/BattlerEntityViewElement.h"
#include "views/entities/EntityContent.h"
#include "views/framework/TestScreens.h"
#include "views/main/common/CameraConfig.h"
#include "views/main/common/NavigationBar.h"
#include "views/main/home/Home.h"
#include "views/variables/VariableGroups.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;

// The main menu with the game's content.
struct MainSceneTest : TestScreens
{
    MainSceneTest()
    {
        jobs.RunInPlace();
        RegisterVariableGroups();
        RegisterViewContent(assets);
        RegisterDialogContent(assets);
        RegisterEntityContent(assets, OpenEntityContent());
        RegisterCameraConfigs(assets);
        scope = root->CreateChild("Views", [&](Scope&, ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(graph));
            builder.RegisterInstance(std::ref(clock)).As<IObservableTimeProvider>();
            builder.RegisterInstance(std::ref(assets));
            builder.RegisterInstance(
                AssetLoaderPriorityIntervals{PriorityBands::assetLoaders, PriorityBands::assetRequests});
            RegisterAssetLoaders(builder);
            RegisterDialogLoader(builder);
            RegisterEntityLoaders(builder);
            RegisterCameraConfigLoader(builder);
        });
        BuildMain(scenes.Active());
        Build(
            [&](NodeGroupComposer& composer) { Find<MainPresenter>()->Present(composer, stack.ScreenStack(), scope); });
    }
    ~MainSceneTest() override
    {
        views.Dispose();
        scope.reset();
        clock.Dispose();
    }

    void PushHome()
    {
        Push<HomeScreen>([&](ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(tokens)).As<IObservablePendingAnimationModel>();
        });
        Pass(0.3);
    }
    void Pass(double seconds)
    {
        for (int i = 0; i < std::lround(seconds * 20); ++i)
        {
            clock.Tick();
            frames.Step(0.05);
        }
    }
    template <typename T>
    T* Find()
    {
        for (const auto& object : scenes.Active().Objects())
            if (T* found = object->FindBelow<T>())
                return found;
        return nullptr;
    }

    Jobs jobs;
    Assets assets{frames, jobs};
    std::unique_ptr<IPreferences> preferences = OpenPreferences("");
    Localization localization{*preferences};
    TimeProvider clock{graph, PriorityBands::rootModels, frames};
    PendingAnimationModel tokens{graph, PriorityBands::rootModels};
    std::shared_ptr<Scope> scope;
};

TEST_F(MainSceneTest, ADialogLeavesHomeAsItIs)
{
    PushHome();
    const Ref home = Find<HomePresenter>();
    const Ref bar = Find<NavigationBarPresenter>();
    ASSERT_TRUE(home);
    ASSERT_TRUE(bar);
    EXPECT_TRUE(bar->panel->IsActive());

    Push<OptionsDialogScreen>(
        [](ScopeBuilder& builder) { builder.RegisterInstance(DialogViewData{"UnhandledException", false}); });
    Pass(0.5);
    EXPECT_NE(Find<DialogPresenter>(), nullptr);
    EXPECT_EQ(Find<HomePresenter>(), home.Get());
    EXPECT_EQ(Find<NavigationBarPresenter>(), bar.Get());
    EXPECT_TRUE(bar->panel->IsActive());

    Pop();
    Pop();
    Pass(1);
    EXPECT_FALSE(home);
    EXPECT_FALSE(bar) << "nobody asks for it";
}

TEST_F(MainSceneTest, WonTokensFlyInOnceTheEyeHasArrived)
{
    tokens.SetPendingTokens(25);
    PushHome();
    const Ref home = Find<HomePresenter>();
    const auto pending = home->PendingTokens();
    EXPECT_EQ(pending->Value(), 25);
    Pass(1);
    EXPECT_EQ(pending->Value(), 25);
    Pass(1.3);
    EXPECT_EQ(pending->Value(), 0);

    tokens.SetPendingTokens(25);
    Pop();
    PushHome();
    EXPECT_EQ(Find<HomePresenter>()->PendingTokens()->Value(), 25);
    Pop();
    Pass(0.5);
    PushHome();
    EXPECT_EQ(Find<HomePresenter>()->PendingTokens()->Value(), 0) << "what was left halfway doesn't stay missing";
}

TEST_F(MainSceneTest, TheFightButtonStartsAFight)
{
    int fights = 0;
    const auto subscription = bus.Subscribe<StartFightMessage>([&](const auto&) { ++fights; });
    PushHome();
    Find<HomePresenter>()->FightButtonClicked();
    EXPECT_EQ(fights, 1);
}

} // namespace
} // namespace ZUB
