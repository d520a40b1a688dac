#include "flow/battle/OnlineMatchNodes.h"

#include "battle/online/GameClient.h"
#include "battle/online/GameClientWaitingForBattleSettings.h"
#include "battle/runtime/FriendlyMatchModel.h"
#include "flow/battle/BattleCreation.h"
#include "flow/battle/MatchInterruptions.h"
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
    builder.Register<OnlineBattleSettings>().As<IOnlineBattleSettings>();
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

Task<>
WaitForBattleSettings(Scope& container, GameClientWaitingForBattleSettings& handler, CancellationToken cancellation)
{
    Log::Info("Waiting for battle settings...");
    const auto client = container.Resolve<GameClient>();
    const auto frames = container.Resolve<Platform::FrameLoop>();
    while (!handler.BattleSettings())
    {
        client->ThrowIfLost();
        co_await frames->NextUpdate(cancellation);
        client->Service(&handler);
        client->FlushSend();
    }
    Log::Info(ToText(*handler.BattleSettings()));
}

void CreateOnlineBattleNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<GameServerConnectionScreen>();
}

Task<NavigationCommand>
CreateOnlineBattleNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    return UnlessPlayerCancels(
        container, std::move(cancellation), failCommandFactory, [this, &container](CancellationToken token) {
            return UnlessServerIsLost(container, Create(container, std::move(token)));
        });
}

Task<NavigationCommand> CreateOnlineBattleNode::Create(Scope& container, CancellationToken cancellation) const
{
    GameClientWaitingForBattleSettings server;
    co_await WaitForBattleSettings(container, server, std::move(cancellation));

    const auto& players = server.PlayerIds();
    const auto own = std::ranges::find(players, container.Resolve<BackendClient>()->PlayerId());
    const int slot = own == players.end() ? -1 : static_cast<int>(own - players.begin());
    Log::Info(Platform::Format("Detected Player Slot {0}", slot));
    if (players.size() != 2 || slot < 0)
        throw GameServerLost("The game server let the player into a battle of others");

    WriteEvent(container, "online_match_starting", {{"opponent", players[static_cast<std::size_t>(1 - slot)]}});
    container.Resolve<IOnlineBattleSettings>()->SetBattleSettings(*server.BattleSettings(), slot);
    co_return nextCommandFactory();
}

} // namespace ZUB
