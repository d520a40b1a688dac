// Finding an opponent and a game server.
#pragma once

#include "framework/navigation/NavigationLeafNodes.h"
#include "framework/navigation/NavigationNodeHooks.h"
#include "metagame/MatchmakingResult.h"

#include <functional>

namespace ZUB
{

using MatchCommandFactory = std::function<NavigationCommand(MatchmakingResult)>;

// Looks for any opponent. Fails for beginners, who fight the AI, and when nobody is found.
class RandomMatchmakingNode final : public NavigationLeafNodeBase, public IOnStartNavigationNode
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
    FindMatch(Platform::Scope& container, Platform::CancellationToken cancellation) const;
};

// Challenges the friend of this series again, or accepts when the friend was faster.
class RematchFriendChallengeMatchmakingNode final : public SimpleNavigationLeafNodeBase
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;

    NavigationCommandFactory acceptedChallengeCommandFactory = NavigationCommand::Back;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
