#pragma once

#include "flow/RewardReveal.h"
#include "framework/navigation/NavigationNode.h"

namespace ZUB
{

class FriendsListNode final : public NavigationNode, public ILocalScopedNavigationNode, public IOnStartNavigationNode
{
public:
    explicit FriendsListNode(const NodePlace& place);
    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;
};

struct RemoveFriendParameters final : INavigationNodeParameter
{
    explicit RemoveFriendParameters(std::string friendId) : friendId(std::move(friendId)) {}
    std::string ToJson() const override { return friendId; }

    std::string friendId;
};

// Asks the player first, because removing a friend ends the friendship for both players.
class RemoveFriendNode final : public SimpleNavigationLeafNodeBase,
                               public ILocalScopedNavigationNode,
                               public IOnStartNavigationNode
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;
    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Reloads the ranking at each visit.
class LeaderboardNode final : public NavigationNode, public ILocalScopedNavigationNode, public IOnStartNavigationNode
{
public:
    explicit LeaderboardNode(const NodePlace& place);

    NavigationCommandFactory claimDiscordCampaignRewardsCommandFactory = NavigationCommand::Back;

    void
    ConfigureLocal(const NavigationCommand& command, Platform::Scope& parent, Platform::ScopeBuilder& builder) override;
    void OnStart(NodeExecutionEnvironment& environment) override;

private:
    Platform::Task<NavigationCommand>
    AfterLeaving(bool isCampaign, Platform::Scope& container, Platform::CancellationToken cancellation) const;
};

// Rewards each player once for opening the link to the Discord community.
class ClaimDiscordCampaignRewardsNode final : public RewardRevealNodeBase
{
public:
    using RewardRevealNodeBase::RewardRevealNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
