#include "app/demo/DemoNodes.h"
#include "app/demo/ZUBBasicOfflineApi.h"
#include "framework/messaging/MessageBus.h"
#include "framework/navigation/NavigationTree.h"
#include "framework/screens/ScreenStackModel.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleData.h"
#include "platform/base/Bin.h"
#include "platform/base/LogCapture.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"
#include "player/settings/DemoConnectionSettings.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

// Loads the player, presses the avatar editor's button, finds a server, and keeps what the demo's scope holds by then.
class DemoTest : public testing::Test
{
protected:
    struct Stop final : NavigationLeafNodeBase
    {
        using NavigationLeafNodeBase::NavigationLeafNodeBase;
        Platform::Task<NavigationCommand>
        Execute(NavigationCommand, Platform::Scope& container, Platform::CancellationToken) override
        {
            scope = container.shared_from_this();
            return Platform::Task<NavigationCommand>::FromResult({});
        }
        std::shared_ptr<Platform::Scope> scope;
    };

    DemoTest()
    {
        settings.playerId = "tester";
        settings.serverIP = "10.0.0.1";
        settings.disableReadyPlayerMe = true;
        root = Platform::Scope::Create("Demo", [this](Platform::ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(frames));
            builder.RegisterInstance(std::ref(*preferences));
            builder.RegisterInstance(std::ref(settings));
            builder.RegisterInstance(Propagator::PriorityInterval(1000, 9000));
            builder.Register<Propagator::NodeGraph>();
            builder.Register<MessageBus>().As<IMessageBusPublisher, IMessageBusSubscriber>();
            builder.Register<ScreenStackModel>().As<IScreenStackModel, IObservableScreenStackModel>();
        });

        NavigationTree::Builder builder;
        auto& stop = builder.Add<Stop>();
        auto& find = builder.Add<DemoMatchmakingNode>({}, [&](MatchmakingResult result) {
            server = result.ip;
            return stop.CreateCommand();
        });
        auto& load = builder.Add<DemoLoadPlayerDataNode>();
        load.nextCommandFactory = CommandTo{find};
        auto& execution = builder.Add<DemoExecutionNode>({find, stop});
        const auto tree = builder.Build(builder.Add<DemoNode>({load, execution}));
        EXPECT_TRUE(tree->Run(load.CreateCommand(), root, {}).IsCompleted());
        scope = stop.scope;
    }
    ~DemoTest() override
    {
        scope.reset();
        root->Close();
        Platform::Bin::Empty();
    }

    Platform::Log::Capture log;
    Platform::FrameLoop frames;
    std::unique_ptr<Platform::IPreferences> preferences = Platform::OpenPreferences("");
    DemoConnectionSettings settings;
    std::shared_ptr<Platform::Scope> root;
    std::shared_ptr<Platform::Scope> scope;
    std::string server;
};

TEST_F(DemoTest, APlayerIsReadyWithoutABackend)
{
    EXPECT_EQ(server, "10.0.0.1");
    const auto player = scope->Resolve<IPlayerData>();
    EXPECT_TRUE(player->GetIsDebug());
    EXPECT_EQ(player->GetXP(), 770);
    const auto inventory = scope->Resolve<IPlayerInventory>();
    EXPECT_EQ(inventory->GetCardLevel("AxeKick"), 5);
    EXPECT_EQ(inventory->GetCardLevel("SpreadShot"), 3);
    EXPECT_TRUE(inventory->HasCard("ShieldBash"));
    EXPECT_GT(scope->Resolve<ITitleData>()->CalculateDisplayLevelAndXP(770).first, 1) << "there are levels";

    EXPECT_EQ(scope->Resolve<IObservableFriendsSystem>()->Friends()->GetSilently()->size(), 0U);

    const auto api = scope->Resolve<IZUBGameApi>();
    (void)api->ChangeName("Al");
    EXPECT_EQ(player->GetDisplayName(), "Player");
    (void)api->SetBasicStateSet("KickAndArrowSet");
    EXPECT_EQ(player->GetDeck()->size(), 8U);
    for (int i = 0; i < 2; i++)
        EXPECT_EQ(
            api->BattleFinished(BattleResult::ResultTypes::Victory, 5, 5).Result().modifyUserTrophiesResult->trophies,
            1232);
}

TEST_F(DemoTest, ReadyMadeAvatarsGoRound)
{
    NavigationTree::Builder builder;
    auto& edit = builder.Add<HandleOpenAvatarEditorNode>();
    const auto tree = builder.Build(edit);
    const auto player = scope->Resolve<IPlayerData>();
    for (const auto& [before, after] :
         {std::pair("DefaultAvatar1", "DefaultAvatar2"), {"DefaultAvatar4", "DefaultAvatar0"}, {"?", "DefaultAvatar0"}})
    {
        player->LoadBattlerViewData(before);
        EXPECT_TRUE(tree->Run(edit.CreateCommand(), scope, {}).IsCompleted());
        EXPECT_EQ(player->GetReadyPlayerMeUrl(), after);
    }
}

} // namespace
} // namespace ZUB
