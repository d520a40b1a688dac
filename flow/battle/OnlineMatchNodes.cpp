#include "flow/battle/OnlineMatchNodes.h"

#include "battle/online/GameClient.h"
#include "battle/online/GameClientWaitingForBattleSettings.h"
#include "battle/runtime/FriendlyMatchModel.h"
#include "flow/battle/BattleCreation.h"
#include "flow/battle/MatchInterruptions.h"
#include "framework/screens/GameConnectionModel.h"
#include "framework/screens/Screens.h"
#include "metagame/IZUBApi.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"
#include "services/BackendClient.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::ScopeBuilder;
using Platform::Task;
namespace Log = Platform::Log;

void RunOnlineMatchNode::Configure(const NavigationCommand& command, Scope&, ScopeBuilder& builder)
{
    const auto* match = command.TryGetParameter<MatchmakingResult>();
    builder.RegisterInstance(match ? Platform::NetworkEndpoint{match->ip, match->port} : Platform::NetworkEndpoint());
    builder.Register<GameClient>();
    builder.Register<GameConnectionModel>().As<GameConnectionModel, IObservableGameConnectionModel>();
    builder.Register<OnlineBattleSettings>().As<IOnlineBattleSettings>();
    if (nextOpponentCommandFactory)
        builder.RegisterInstance(NextOpponent{nextOpponentCommandFactory});
}

void RunOnlineMatchNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.Resolve<GameClient>()->Connect(*environment.Resolve<Platform::NetworkEndpoint>());
}

void FriendlyMatchHubNode::Configure(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.Register<FriendlyMatchModel>().As<IFriendlyMatchModel, IObservableFriendlyMatchModel>();
}

Task<> FriendlyMatchHubNode::HandleMessage(NodeExecutionEnvironment& environment, CancellationToken cancellation)
{
    if (const auto* match = environment.command.TryGetParameter<FriendlyMatchData>())
        environment.Resolve<IFriendlyMatchModel>()->SetFriendId(match->friendId);
    return NavigationHubNode::HandleMessage(environment, std::move(cancellation));
}

void CreateOnlineBattleNodeBase::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<GameServerConnectionScreen>();
}

Task<NavigationCommand>
CreateOnlineBattleNodeBase::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    return UnlessOpponentIsMissing(container, std::move(cancellation), [this, &container](CancellationToken token) {
        return UnlessPlayerCallsOff(
            container, std::move(token), failCommandFactory,
            [this, &container](CancellationToken cancel) { return Create(container, std::move(cancel)); });
    });
}

Task<NavigationCommand> CreateOnlineBattleNodeBase::Create(Scope& container, CancellationToken cancellation)
{
    co_await CreateBattle(container, std::move(cancellation));
    co_return nextCommandFactory();
}

Task<std::string> CreateOnlineBattleNodeBase::WaitForBattleSettings(
    Scope& container, std::string playerId, std::unique_ptr<GameClientWaitingForBattleSettings> server,
    CancellationToken cancellation)
{
    Log::Info("Waiting for battle settings...");
    const auto client = container.Resolve<GameClient>();
    const auto frames = container.Resolve<Platform::FrameLoop>();
    while (!server->BattleSettings())
    {
        client->ThrowIfLost();
        co_await frames->NextUpdate(cancellation);
        client->Service(server.get());
        client->FlushSend();
    }
    Log::Info(ToText(*server->BattleSettings()));

    const auto& players = server->PlayerIds();
    const auto own = std::ranges::find(players, playerId);
    const int slot = own == players.end() ? -1 : static_cast<int>(own - players.begin());
    Log::Info(Platform::Format("Detected Player Slot {0}", slot));
    if (slot == -1)
        throw GameServerLost("The game server let the player into a battle of others.");
    container.Resolve<IOnlineBattleSettings>()->SetBattleSettings(*server->BattleSettings(), slot);
    co_return players.at(static_cast<std::size_t>(1 - slot));
}

Task<> CreateOnlineBattleNode::CreateBattle(Scope& container, CancellationToken cancellation)
{
    const std::string opponent = co_await WaitForBattleSettings(
        container, container.Resolve<BackendClient>()->PlayerId(),
        std::make_unique<GameClientWaitingForBattleSettings>(), std::move(cancellation));
    WriteEvent(container, "online_match_starting", {{"opponent", opponent}});
}

} // namespace ZUB
