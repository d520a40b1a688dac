#include "flow/battle/MatchmakingNodes.h"

#include "battle/runtime/FriendlyMatchModel.h"
#include "flow/battle/MatchInterruptions.h"
#include "framework/screens/Screens.h"
#include "metagame/AuthenticationWrapper.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/IPlayerData.h"
#include "metagame/ITitleData.h"
#include "metagame/IZUBApi.h"
#include "metagame/MatchmakerUtils.h"
#include "metagame/OnlineStatusProvider.h"
#include "platform/async/When.h"
#include "platform/frame/FrameLoop.h"
#include "services/BackendClient.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::Task;

namespace
{

// Reloads the player's data, because a fight that they were disconnected from may have ended since.
Task<> LoadPlayerAnew(Scope& container, CancellationToken cancellation)
{
    constexpr double k_timeout = 3; // seconds; without a connection, the player can still fight the AI
    const auto api = container.Resolve<IZUBAppApi>();
    api->ReloadPlayer();
    co_await Platform::WhenAny(
        {api->WaitUntilSaved(cancellation),
         container.Resolve<Platform::FrameLoop>()->DelayRealTime(k_timeout, cancellation)});
}

} // namespace

void RandomMatchmakingNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<RandomMatchmakerScreen>();
}

Task<NavigationCommand>
RandomMatchmakingNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    return UnlessPlayerCancels(
        container, std::move(cancellation), cancelCommandFactory,
        [this, &container](CancellationToken token) { return FindMatch(container, std::move(token)); });
}

Task<NavigationCommand> RandomMatchmakingNode::FindMatch(Scope& container, CancellationToken cancellation) const
{
    co_await container.Resolve<AuthenticationWrapper>()->DoAuth();
    co_await LoadPlayerAnew(container, cancellation);
    cancellation.ThrowIfCancellationRequested();

    const int trophies = container.Resolve<IPlayerData>()->GetTrophies();
    if (trophies < container.Resolve<ITitleData>()->MinTrophiesToOnline())
    {
        WriteEvent(container, "requesting_match_with_bot", {{"trophies", trophies}});
        co_return failCommandFactory();
    }

    WriteEvent(container, "requesting_match", {{"trophies", trophies}});
    const auto result = co_await container.Resolve<MatchmakerUtils>()->Matchmake(
        {container.Resolve<BackendClient>()->PlayerId()}, trophies, cancellation);
    PrintDebugLog(result);
    cancellation.ThrowIfCancellationRequested();

    if (result.result == MatchmakerPollingResult::VersionMismatch)
    {
        constexpr double k_readingTime = 2; // seconds to read the toast before the fight against the AI hides it
        container.Resolve<IMessageModel>()->NewMessage(Messages::ServerHasAnotherVersion);
        co_await container.Resolve<Platform::FrameLoop>()->Delay(k_readingTime, cancellation);
    }

    const bool isFound = result.result == MatchmakerPollingResult::Success;
    WriteEvent(container, "matchmaking_result", {{"success", isFound}});
    co_return isFound ? successCommandFactory(result) : failCommandFactory();
}

Task<NavigationCommand>
RematchFriendChallengeMatchmakingNode::Execute(NavigationCommand, Scope& container, CancellationToken)
{
    const auto& friendId = container.Resolve<IFriendlyMatchModel>()->GetFriendId();
    const bool isChallenged = IsChallenging(container.Resolve<IFriendsSystemNodeGroup>()->GetFriendStatus(friendId));
    return Task<NavigationCommand>::FromResult(isChallenged ? acceptedChallengeCommandFactory() : nextCommandFactory());
}

} // namespace ZUB
