#include "app/demo/DemoLifetimeScope.h"
#include "app/demo/DemoNodes.h"
#include "app/TestApp.h"
#include "battle/online/GameClientWaitingForBattleSettings.h"
#include "flow/battle/BattleHubs.h"
#include "flow/battle/RunBattleNodes.h"
#include "framework/navigation/NavigationTree.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleData.h"
#include "metagame/IZUBApi.h"
#include "platform/net/MemoryNetwork.h"
#include "player/settings/DemoConnectionSettings.h"
#include "server/relay/BattleRelay.h"
#include "server/relay/TestPass.h"

namespace ZUB
{
namespace
{

// Runs the demo's navigation nodes with a battle relay on an in-memory network. The opponent reports that it is ready,
// but sends no inputs.
struct DemoTest : testing::Test, private IGameClientHandler
{
    DemoTest()
    {
        auto& settings = *demo.Root().Resolve<DemoConnectionSettings>();
        settings.port = static_cast<std::uint16_t>(relay.Port());
        BattleSettingsMessage battle{.arena = "Forest", .playerIds = {"opponent", settings.playerId}};
        for (auto& player : battle.players)
            player.deck = std::vector<BattlerCard>(8, {"AxeKick", 1});
        const auto passes = relay.StartBattle(battle);
        opponentsPass.pass = passes[0];
        ownPass.pass = passes[1];
        opponent.Connect({"", relay.Port()});

        NavigationTree::Builder builder;
        auto& run = builder.Add<RunBattleSimulationNode>({}, "online");
        auto& loadBattle = builder.Add<LoadBattleNode>();
        loadBattle.nextCommandFactory = CommandTo{run};
        auto& hub = builder.Add<RunOnlineBattleNode>({loadBattle, run});
        auto& create = builder.Add<DemoCreateOnlineBattleNode>();
        create.nextCommandFactory = CommandTo{hub};
        auto& match = builder.Add<RunOnlineMatchNode>({create, hub});
        auto& find = builder.Add<DemoMatchmakingNode>(
            {}, [&](MatchmakingResult server) { return match.CreateCommand(std::move(server)); });
        auto& execution = builder.Add<DemoExecutionNode>({find, match});
        auto& load = builder.Add<DemoLoadPlayerDataNode>();
        load.nextCommandFactory = CommandTo{find};
        tree = builder.Build(builder.Add<DemoNode>({load, execution}));
        running = tree->Run(load.CreateCommand(), demo.Root().shared_from_this(), ending.Token());
    }
    ~DemoTest() override
    {
        ending.Cancel();
        app.Pass(0.1);
    }

    void OnDataEvent(GameClient& client, GameMessageCode code, Platform::PacketReader&) override
    {
        if (code == GameMessageCode::BattleSettings)
            client.SendReliableMessage(GameMessageCode::Ready);
    }
    const IScreenInstanceData& Screen()
    {
        return *demo.Root().Resolve<IObservableScreenStackModel>()->ScreenStack()->GetSilently()->back();
    }

    TestApp app;
    Platform::MemoryNetwork network;
    BattleRelay relay{network, 0};
    TestPass ownPass;
    TestPass opponentsPass;
    GameClient opponent{network, opponentsPass};
    DemoLifetimeScope demo{app.frames, app.folder.File("demo"), true, [this](Platform::ScopeBuilder& builder) {
                               RegisterGameViews(builder);
                               builder.RegisterInstance(std::ref(network)).As<Platform::INetwork>();
                               builder.RegisterInstance(std::ref(ownPass)).As<IBattlePasses>();
                           }};
    Platform::DisposableHandle serving = app.frames.On(Platform::FrameEvent::Completions, [this] {
        network.time = app.frames.RealTime();
        opponent.Service(this);
        relay.Update();
    });
    std::unique_ptr<NavigationTree> tree;
    Platform::CancellationSource ending;
    Platform::Task<> running;
};

TEST_F(DemoTest, APlayerWithoutAnAccountReachesABattle)
{
    for (int i = 0; i < 20 && Screen().ControllerType().Name() != "BattleScreen"; i++)
        app.Pass(1);
    EXPECT_EQ(Screen().ControllerType().Name(), "BattleScreen");

    Platform::Scope& scope = *Screen().Container();
    const auto player = scope.Resolve<IPlayerData>();
    EXPECT_TRUE(player->GetIsDebug());
    EXPECT_EQ(player->GetXP(), 770);
    const auto inventory = scope.Resolve<IPlayerInventory>();
    EXPECT_EQ(inventory->GetCardLevel("AxeKick"), 5);
    EXPECT_EQ(inventory->GetCardLevel("SpreadShot"), 3);
    EXPECT_TRUE(inventory->HasCard("ShieldBash"));
    EXPECT_EQ(scope.Resolve<ITitleData>()->CalculateDisplayLevelAndXP(770), std::pair(6, 0));
    EXPECT_EQ(scope.Resolve<IObservableFriendsSystem>()->Friends()->GetSilently()->size(), 0U);

    const auto api = scope.Resolve<IZUBGameApi>();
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
    demo.Root().Resolve<DemoConnectionSettings>()->disableReadyPlayerMe = true;
    NavigationTree::Builder builder;
    auto& edit = builder.Add<HandleOpenAvatarEditorNode>();
    const auto editing = builder.Build(edit);
    const auto scope = Screen().Container();
    const auto player = scope->Resolve<IPlayerData>();
    for (const auto& [before, after] :
         {std::pair("DefaultAvatar1", "DefaultAvatar2"), {"DefaultAvatar4", "DefaultAvatar0"}, {"?", "DefaultAvatar0"}})
    {
        player->LoadBattlerViewData(before);
        EXPECT_TRUE(editing->Run(edit.CreateCommand(), scope, {}).IsCompleted());
        EXPECT_EQ(player->GetReadyPlayerMeUrl(), after);
    }
}

} // namespace
} // namespace ZUB
