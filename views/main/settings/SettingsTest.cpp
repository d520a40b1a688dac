#include "views/main/settings/Settings.h"

#include "framework/screens/Screens.h"
#include "framework/screens/SettingsModel.h"
#include "metagame/PlayerData.h"
#include "platform/base/Preferences.h"
#include "platform/localization/Localization.h"
#include "platform/text/Text.h"
#include "platform/ui/TextField.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/AvatarRenderData.h"
#include "views/framework/TestScreens.h"
#include "views/main/common/BattlerCamera.h"
#include "views/main/common/MetagameBattler.h"
#include "views/main/debug/DebugMenu.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;

TEST(VersionText, NamesTheBuildUnlessItIsARelease)
{
    for (const auto& [manifest, text] : std::initializer_list<std::pair<const char*, const char*>>{
             {"", "v.1.2.0\nlocal-build commit 0"},
             {"[1]", "v.1.2.0\nlocal-build commit 0"},
             {"{}", "v.1.2\n"},
             {R"({"buildNumber": 512, "cloudBuildTargetName": "nightly", "scmCommitId": "1a2b"})",
              "v.1.2.512\nnightly commit 1a2b"},
             {R"({"buildNumber": "7", "cloudBuildTargetName": "linux-release-2", "scmCommitId": "1a2b"})",
              "v.1.2.7\n"}})
        EXPECT_EQ(VersionText("1.2", manifest), text) << manifest;
}

struct NoPortraits final : IAssetLoaderCreator<AvatarRenderData>
{
    std::shared_ptr<IValue<Asset>> LoadAsset(NodeGroupComposer&, const AssetId&) override
    {
        return ConstantValue::Create(Asset());
    }
    std::shared_ptr<IValue<AssetLoadStatus>> GetLoadingStatus(NodeGroupComposer&, const AssetId&) override
    {
        return ConstantValue::Create(AssetLoadStatus::Failed);
    }
};

struct SettingsScreenTest : TestScreens
{
    SettingsScreenTest()
    {
        Build([&](NodeGroupComposer& composer) {
            scope = root->CreateChild("Views", [&](Scope&, ScopeBuilder& builder) {
                builder.RegisterInstance(std::ref(portraits)).As<IAssetLoaderCreator<AvatarRenderData>>();
                builder.RegisterInstance(WidgetChannel<MetagameBattlerInput>(composer));
                builder.RegisterInstance(WidgetChannel<BattlerCameraInput>(composer));
            });
            PresentScreens(
                composer, stack.ScreenStack(), {{Keys<SettingsScreen>(), ViewTransition::Right, Show<k_settings>}},
                scope, scenes.Active().AddObject("Screens"));
        });
        Push<SettingsScreen>([&](ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(*preferences));
            builder.RegisterInstance(std::ref(player)).As<IPlayerData, IObservablePlayerData>();
            builder.RegisterInstance(std::ref(settings)).As<ISettingsModel, IObservableSettingsModel>();
        });
        Pass(1);
        for (const auto& object : scenes.Active().Objects())
            if (auto* found = object->FindBelow<SettingsPresenter>())
                view = found;
    }
    ~SettingsScreenTest() override
    {
        views.Dispose();
        pushed.clear();
        scope.reset();
        player.Dispose();
        settings.Dispose();
    }

    std::unique_ptr<IPreferences> preferences = OpenPreferences("");
    Localization localization{*preferences};
    PlayerData player{graph, PriorityBands::rootModels, frames};
    SettingsModel settings{graph, PriorityBands::rootModels};
    NoPortraits portraits;
    std::shared_ptr<Scope> scope;
    SettingsPresenter* view = nullptr;
};

TEST_F(SettingsScreenTest, ANewNameIsAskedForOnce)
{
    EXPECT_EQ(view->playerName->GetText(), "Nameless");
    std::vector<std::string> names;
    const auto subscription =
        bus.Subscribe<ChangeNameMessage>([&](const auto& message) { names.push_back(message.newName); });
    view->newName->SetText("Zoë");
    view->ChangeNameButtonClicked();
    view->ChangeNameButtonClicked();
    EXPECT_THAT(names, testing::ElementsAre("Zoë", ""));

    player.LoadDisplayName("<size=9>Zoë");
    Pass(0.1);
    EXPECT_EQ(view->playerName->GetText(), "<size=9>Zoë");
}

TEST_F(SettingsScreenTest, OnlyDevelopersSeeTheirMenu)
{
    settings.ToggleDebugMenu();
    Pass(0.1);
    EXPECT_FALSE(view->debugMenu->Object().IsActive());
    player.LoadIsDebug(true);
    Pass(0.1);
    EXPECT_TRUE(view->debugMenu->Object().IsActive());
}

} // namespace
} // namespace ZUB
