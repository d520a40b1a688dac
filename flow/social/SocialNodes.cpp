#include "flow/social/SocialNodes.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/FriendsMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/DialogViewData.h"
#include "framework/screens/FriendChallenges.h"
#include "framework/screens/FriendsListModel.h"
#include "framework/screens/FriendsSystemModel.h"
#include "framework/screens/LeaderboardsModel.h"
#include "framework/screens/MessageModel.h"
#include "framework/screens/Screens.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/IPlayerData.h"
#include "metagame/ITitleData.h"
#include "metagame/IZUBApi.h"
#include "metagame/LeaderboardsSystemNodeGroup.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/base/Trimmed.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"
#include "platform/window/WebAddress.h"
#include "services/BackendClient.h"
#include "services/Sharing.h"

namespace ZUB
{
namespace
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::ScopeBuilder;
using Platform::Task;

void ReloadFriends(Scope& container) { container.Resolve<IFriendsSystemModel>()->SetDirty(); }

// Reloads the friends lists of both players, because each client only sees the status of players on its own list.
void ReloadBothLists(Scope& container, const std::string& friendId)
{
    ReloadFriends(container);
    container.Resolve<IFriendsSystemNodeGroup>()->SendFriendMessage(
        friendId, std::string(FriendChallengeMessageIds::FriendshipChangedMessage));
}

// Isn't awaited, because the player may leave the screen before the id is shared.
Task<> ShareId(std::shared_ptr<ISharing> sharing, std::shared_ptr<IMessageModel> messages, std::string id)
{
    if (co_await ShareOrCopy(*sharing, std::move(id)))
        messages->NewMessage(Messages::Copied);
}

Task<NavigationCommand> AddFriend(Scope& container, std::string friendId)
{
    try
    {
        if (co_await container.Resolve<IZUBAppApi>()->AddFriend(friendId))
            ReloadBothLists(container, friendId);
        else
            container.Resolve<IMessageModel>()->NewMessage(Messages::NoSuchPlayer);
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Info(std::string("Failed to add friend: ") + failure.what());
    }
    co_return NavigationCommand();
}

} // namespace

FriendsListNode::FriendsListNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<CopyToClipboardMessage>([](const auto& message, Scope& container) {
        ShareId(container.Resolve<ISharing>(), container.Resolve<IMessageModel>(), message.playFabId).Forget();
        return NavigationCommand();
    });
    AddMessageHandler<PreviousFriendsListSortingMessage>([](const auto&, Scope& container) {
        container.Resolve<IFriendsListModel>()->GoToPreviousSortingOption();
        return NavigationCommand();
    });
    AddMessageHandler<NextFriendsListSortingMessage>([](const auto&, Scope& container) {
        container.Resolve<IFriendsListModel>()->GoToNextSortingOption();
        return NavigationCommand();
    });
    AddMessageHandler<AddFriendMessage>([](const auto& message, Scope& container) {
        return AddFriend(container, std::string(Platform::Trimmed(message.friendId))); // pasted ids may contain spaces
    });
}

void FriendsListNode::ConfigureLocal(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.Register<FriendsListModel>().As<IFriendsListModel, IObservableFriendsListModel>();
}

void FriendsListNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<FriendsListScreen>();
    ReloadFriends(environment.Container()); // other players may have added or removed this player
}

void RemoveFriendNode::ConfigureLocal(const NavigationCommand& command, Scope& parent, ScopeBuilder& builder)
{
    const auto* parameters = command.TryGetParameter<RemoveFriendParameters>();
    const auto infos = parent.Resolve<IObservableFriendsSystem>()->FriendInfos();
    builder.RegisterInstance(DialogViewData{
        .id = "RemoveFriendConfirmationDialog",
        .name = parameters ? infos->GetSilently(parameters->friendId).displayName : ""});
}

void RemoveFriendNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<OptionsDialogScreen>();
}

Task<NavigationCommand>
RemoveFriendNode::Execute(NavigationCommand command, Scope& container, CancellationToken cancellation)
{
    const auto bus = container.Resolve<IMessageBusSubscriber>();
    const auto answer = co_await WaitForMessage<AcceptMessage, RejectMessage>(*bus, std::move(cancellation));
    const auto* parameters = command.TryGetParameter<RemoveFriendParameters>();
    if (answer->As<AcceptMessage>() && parameters)
    {
        co_await container.Resolve<IZUBAppApi>()->RemoveFriend(parameters->friendId);
        ReloadBothLists(container, parameters->friendId);
    }
    co_return nextCommandFactory();
}

LeaderboardNode::LeaderboardNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<OpenDiscordMessage>(
        [this](const auto& message, Scope& container, CancellationToken cancellation) -> Task<NavigationCommand> {
            Platform::OpenWebAddress(container.Resolve<ITitleData>()->DiscordUrl());
            return AfterLeaving(message.isCampaign, container, std::move(cancellation));
        });
}

Task<NavigationCommand>
LeaderboardNode::AfterLeaving(bool isCampaign, Scope& container, CancellationToken cancellation) const
{
    constexpr double k_exitDelay = 0.2; // seconds between opening the browser and claiming the reward
    co_await container.Resolve<Platform::FrameLoop>()->Delay(k_exitDelay, std::move(cancellation));
    const bool canClaim = isCampaign && !container.Resolve<IPlayerData>()->GetDiscordCampaignClaimed();
    co_return canClaim ? claimDiscordCampaignRewardsCommandFactory() : NavigationCommand();
}

void LeaderboardNode::ConfigureLocal(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.Register<LeaderboardsModel>().As<ILeaderboardsModel, IObservableLeaderboardsModel>();
    builder.Register<LeaderboardsSystemNodeGroup>().As<IObservableLeaderboardsSystem>();
}

void LeaderboardNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<LeaderboardScreen>();
}

Task<NavigationCommand>
ClaimDiscordCampaignRewardsNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    if (container.Resolve<IPlayerData>()->GetDiscordCampaignClaimed())
        co_return nextCommandFactory();
    AwaitRewards(container);
    std::vector<Reward> rewards;
    try
    {
        const auto result = co_await container.Resolve<IZUBAppApi>()->ClaimDiscordCampaignRewards();
        rewards = result.ToRewards();
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Error(std::string("Failed to claim the community's reward: ") + failure.what());
        co_return failCommandFactory();
    }
    co_await Reveal(container, std::move(rewards), std::move(cancellation));
    co_return nextCommandFactory();
}

} // namespace ZUB
