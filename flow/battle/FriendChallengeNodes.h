// Two friends agree on a fight, by private messages. The challenger finds a game server and sends its address.
#pragma once

#include "flow/battle/MatchmakingNodes.h"

#include <string>

namespace ZUB
{

// Challenges the friend and waits for an answer.
class ChallengeFriendWaitForAcceptNode final : public FallibleNavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    using FallibleNavigationLeafNodeBase::FallibleNavigationLeafNodeBase;

    NavigationCommand CreateCommand(std::string friendId);

    // Used when the friend has challenged the player, too.
    NavigationCommandFactory acceptedChallengeCommandFactory = NavigationCommand::Back;

    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    Platform::Task<NavigationCommand>
    Challenge(Platform::Scope& container, Platform::CancellationToken cancellation) const;
};

// Finds a game server after the friend has accepted, and sends its address to the friend.
class ChallengeFriendMatchmakingNode final : public NavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    using NavigationLeafNodeBase::NavigationLeafNodeBase;

    MatchCommandFactory successCommandFactory;
    NavigationCommandFactory failCommandFactory = NavigationCommand::Back;
    NavigationCommandFactory cancelCommandFactory = NavigationCommand::Back;

    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    Platform::Task<NavigationCommand>
    FindServer(Platform::Scope& container, Platform::CancellationToken cancellation) const;
};

// Accepts the friend's challenge and waits for the game server's address.
class AcceptedChallengeMatchmakingNode final : public NavigationLeafNodeBase, public IOnStartNavigationNode
{
public:
    using NavigationLeafNodeBase::NavigationLeafNodeBase;

    NavigationCommand CreateCommand(std::string friendId);

    MatchCommandFactory successCommandFactory;
    NavigationCommandFactory failCommandFactory = NavigationCommand::Back;

    void OnStart(NodeExecutionEnvironment& environment) override;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;

private:
    Platform::Task<NavigationCommand>
    Accept(Platform::Scope& container, Platform::CancellationToken cancellation) const;
};

} // namespace ZUB
