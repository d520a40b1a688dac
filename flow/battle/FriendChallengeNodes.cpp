#include "flow/battle/FriendChallengeNodes.h"

#include "battle/runtime/FriendlyMatchModel.h"
#include "flow/battle/MatchInterruptions.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/FriendChallenges.h"
#include "framework/screens/FriendsSystemModel.h"
#include "framework/screens/Screens.h"
#include "metagame/AuthenticationWrapper.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/MatchmakerUtils.h"
#include "metagame/OnlineStatusProvider.h"
#include "platform/base/Log.h"
#include "propagator/ValueMapAccessor.h"
#include "services/BackendClient.h"

namespace ZUB
{
namespace
{

using Ids = FriendChallengeMessageIds;
using Platform::CancellationToken;
using Platform::Scope;
using Platform::Task;

// Passes each message from the friend to `read`, until that returns an answer. Returns `unreachable` if the friend is
// offline. A player who has ended the friendship always appears offline.
template <typename T>
Task<T> WaitForFriend(
    Scope& container, const std::string& friendId, std::function<std::optional<T>(const FriendMessage&)> read,
    CancellationToken cancellation, T unreachable)
{
    return WaitForFirst<T>(
        [&](const auto& first, auto& subscriptions) {
            const auto statuses = container.Resolve<IObservableFriendsSystem>()->FriendStatuses();
            subscriptions.Add(Propagator::CreateAccessor(statuses, friendId)
                                  ->Subscribe([first, unreachable](const FriendStatus& status) {
                                      if (!IsOnline(status))
                                          first.TrySetResult(unreachable);
                                  }));
            subscriptions.Add(container.Resolve<IFriendsSystemNodeGroup>()->SubscribeToFriendMessage(
                [first, friendId, read](const std::string& senderId, const FriendMessage& message) {
                    if (senderId != friendId)
                        return;
                    if (auto answer = read(message))
                        first.TrySetResult(std::move(*answer));
                }));
        },
        std::move(cancellation));
}

// Cancels the challenge at the end of its scope, unless it was answered.
struct OpenChallenge
{
    ~OpenChallenge()
    {
        if (!isAnswered)
            friends.CancelChallenge(friendId);
    }

    IFriendsSystemNodeGroup& friends;
    const std::string& friendId;
    bool isAnswered = false;
};

// Tells the player whether the friend is offline or has ended the friendship, which the friends list may not show yet.
Task<> TellWhyUnreachable(Scope& container, std::string friendId, CancellationToken cancellation)
{
    Messages reason = Messages::FriendNotThere;
    try
    {
        const auto friends = co_await container.Resolve<BackendClient>()->Call(GetFriendsRequest(), cancellation);
        if (std::ranges::find(friends, friendId, &Friend::playerId) == friends.end())
            reason = Messages::NoLongerFriends;
        container.Resolve<IFriendsSystemModel>()->SetDirty();
    }
    catch (const BackendException& error)
    {
        Platform::Log::Warning(error.what());
        reason = Messages::NoGameServer;
    }
    ShowToastInMenu(container, reason);
}

} // namespace

NavigationCommand ChallengeFriendWaitForAcceptNode::CreateCommand(std::string friendId)
{
    return NavigationCommand(*this, FriendlyMatchData(std::move(friendId)));
}

void ChallengeFriendWaitForAcceptNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<ChallengeAndWaitForAcceptScreen>();
}

Task<NavigationCommand>
ChallengeFriendWaitForAcceptNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    return UnlessPlayerCancels(
        container, std::move(cancellation), failCommandFactory,
        [this, &container](CancellationToken token) { return Challenge(container, std::move(token)); });
}

Task<NavigationCommand>
ChallengeFriendWaitForAcceptNode::Challenge(Scope& container, CancellationToken cancellation) const
{
    enum class Answer
    {
        Accepted,
        Challenged,
        Unreachable,
    };

    const std::string friendId = container.Resolve<IFriendlyMatchModel>()->GetFriendId();
    const auto friends = container.Resolve<IFriendsSystemNodeGroup>();
    if (IsChallenging(friends->GetFriendStatus(friendId)))
        co_return acceptedChallengeCommandFactory();

    // If both friends challenge each other at the same moment, the one with the lower id accepts.
    const bool givesWay = container.Resolve<BackendClient>()->PlayerId() < friendId;
    const auto waiting = WaitForFriend<Answer>(
        container, friendId,
        [givesWay](const FriendMessage& message) -> std::optional<Answer> {
            if (Says(message, Ids::AcceptChallengeMessage))
                return Answer::Accepted;
            if (givesWay && Says(message, Ids::ChallengeFriendMessage))
                return Answer::Challenged;
            return std::nullopt;
        },
        cancellation, Answer::Unreachable);
    OpenChallenge challenge{*friends, friendId};
    friends->ChallengeFriend(friendId);
    const Answer answer = co_await waiting;
    if (answer == Answer::Unreachable)
    {
        co_await TellWhyUnreachable(container, friendId, std::move(cancellation));
        co_return failCommandFactory();
    }
    challenge.isAnswered = true;
    co_return answer == Answer::Accepted ? nextCommandFactory() : acceptedChallengeCommandFactory();
}

void ChallengeFriendMatchmakingNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<ChallengeMatchmakerScreen>();
}

Task<NavigationCommand>
ChallengeFriendMatchmakingNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    return UnlessFriendCallsOff(container, std::move(cancellation), [this, &container](CancellationToken token) {
        return UnlessPlayerCancels(
            container, std::move(token), cancelCommandFactory,
            [this, &container](CancellationToken cancel) { return FindServer(container, std::move(cancel)); });
    });
}

Task<NavigationCommand>
ChallengeFriendMatchmakingNode::FindServer(Scope& container, CancellationToken cancellation) const
{
    const std::string friendId = container.Resolve<IFriendlyMatchModel>()->GetFriendId();
    const auto friends = container.Resolve<IFriendsSystemNodeGroup>();
    OpenChallenge challenge{*friends, friendId};

    co_await container.Resolve<AuthenticationWrapper>()->DoAuth();
    cancellation.ThrowIfCancellationRequested();
    const auto result = co_await container.Resolve<MatchmakerUtils>()->Matchmake(
        {container.Resolve<BackendClient>()->PlayerId(), friendId}, 0, cancellation);
    PrintDebugLog(result);
    cancellation.ThrowIfCancellationRequested();
    if (result.result != MatchmakerPollingResult::Success)
    {
        const bool isRefused = result.result == MatchmakerPollingResult::MatchAssignmentError;
        if (isRefused)
            friends->SendFriendMessage(friendId, std::string(Ids::AnotherVersionMessage));
        ShowToastInMenu(container, isRefused ? Messages::FriendHasAnotherVersion : Messages::NoGameServer);
        co_return failCommandFactory();
    }
    challenge.isAnswered = true;
    friends->SendFriendMessage(friendId, FriendlyServerAddress{result.ip, result.port});
    co_return successCommandFactory(result);
}

NavigationCommand AcceptedChallengeMatchmakingNode::CreateCommand(std::string friendId)
{
    return NavigationCommand(*this, FriendlyMatchData(std::move(friendId)));
}

void AcceptedChallengeMatchmakingNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<PlayAcceptedChallengeMatchScreen>();
}

Task<NavigationCommand>
AcceptedChallengeMatchmakingNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    return UnlessPlayerCallsOff(
        container, std::move(cancellation), failCommandFactory,
        [this, &container](CancellationToken token) { return Accept(container, std::move(token)); });
}

Task<NavigationCommand> AcceptedChallengeMatchmakingNode::Accept(Scope& container, CancellationToken cancellation) const
{
    using Meeting = std::variant<MatchmakingResult, Messages>; // a game server, or why there is none

    const std::string friendId = container.Resolve<IFriendlyMatchModel>()->GetFriendId();
    const auto friends = container.Resolve<IFriendsSystemNodeGroup>();
    const auto meeting = WaitForFriend<Meeting>(
        container, friendId,
        [](const FriendMessage& message) -> std::optional<Meeting> {
            if (Says(message, Ids::CancelChallengeMessage))
                return Messages::ChallengeCancelled;
            if (Says(message, Ids::AnotherVersionMessage))
                return Messages::FriendHasAnotherVersion;
            const auto* address = std::get_if<FriendlyServerAddress>(&message);
            if (!address)
                return std::nullopt;
            MatchmakingResult result;
            result.ip = address->ip;
            result.port = address->port;
            return result;
        },
        std::move(cancellation), Messages::FriendDidNotCome);
    friends->AcceptChallenge(friendId);
    const Meeting result = co_await meeting;
    if (const auto* match = std::get_if<MatchmakingResult>(&result))
        co_return successCommandFactory(*match);
    ShowToastInMenu(container, std::get<Messages>(result));
    co_return failCommandFactory();
}

} // namespace ZUB
