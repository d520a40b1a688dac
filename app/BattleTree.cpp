#include "app/BattleTree.h"

#include "flow/battle/BattleHubs.h"
#include "flow/battle/FinishBattleNodes.h"
#include "flow/battle/FriendChallengeNodes.h"
#include "flow/battle/MatchNodes.h"
#include "flow/battle/OnlineMatchNodes.h"
#include "flow/battle/RunBattleNodes.h"
#include "framework/messaging/FriendsMessages.h"
#include "framework/messaging/MenuMessages.h"

// Child nodes are created before their parents, so read each function from its end.
namespace ZUB
{
namespace
{

using Builder = NavigationTree::Builder;

struct Battle
{
    BattleHubNode& hub;
    RunBattleSimulationNode& run;
};

template <typename THub>
Battle AddBattle(Builder& builder, BattleResultNodeBase& finish, const char* battleType)
{
    auto& run = builder.Add<RunBattleSimulationNode>({}, battleType);
    run.nextCommandFactory = CommandTo{finish};
    auto& load = builder.Add<LoadBattleNode>();
    load.nextCommandFactory = CommandTo{run};
    return {builder.Add<THub>({load, run, finish}), run};
}

RunOfflineMatchNode& AddOfflineMatch(Builder& builder, const Battle& battle, bool isTestBattle)
{
    auto& create = builder.Add<CreateOfflineBattleNode>({}, isTestBattle);
    create.nextCommandFactory = CommandTo{battle.hub};
    return builder.Add<RunOfflineMatchNode>({create, battle.hub});
}

RunOnlineMatchNode& AddOnlineMatch(Builder& builder, BattleResultNodeBase& finish, const char* battleType)
{
    const Battle battle = AddBattle<RunOnlineBattleNode>(builder, finish, battleType);
    auto& create = builder.Add<CreateOnlineBattleNode>();
    create.nextCommandFactory = CommandTo{battle.hub};
    return builder.Add<RunOnlineMatchNode>({create, battle.hub});
}

// A rematch first leaves the current match's node, so that the next match gets a scope of its own.
NavigationNodeBase& AddRandomFight(Builder& builder)
{
    auto& finishOffline = builder.Add<FinishBattleNode>({}, "offline");
    auto& offline = AddOfflineMatch(builder, AddBattle<RunOfflineBattleNode>(builder, finishOffline, "offline"), false);
    auto& finishOnline = builder.Add<FinishBattleNode>({}, "online");
    auto& online = AddOnlineMatch(builder, finishOnline, "online");

    auto& matchmaking = builder.Add<RandomMatchmakingNode>();
    matchmaking.successCommandFactory = [&](MatchmakingResult match) { return online.CreateCommand(std::move(match)); };
    matchmaking.failCommandFactory = CommandTo{offline};
    online.nextOpponentCommandFactory = CommandTo{matchmaking};
    finishOffline.rematchCommandFactory = CommandTo{matchmaking};
    finishOnline.rematchCommandFactory = CommandTo{matchmaking};

    auto& fights = builder.Add<NavigationHubNode>({matchmaking, online, offline});
    builder.AddMessageHandler<StartFightMessage>(CommandTo{fights});
    return builder.Add<DeckAndStyleCheckNode>({fights});
}

NavigationNodeBase& AddFriendlyFight(Builder& builder)
{
    auto& finish = builder.Add<FriendlyFinishBattleNode>({}, "friendly");
    auto& online = AddOnlineMatch(builder, finish, "friendly");
    const auto enterMatch = [&](MatchmakingResult match) { return online.CreateCommand(std::move(match)); };

    auto& accept = builder.Add<AcceptedChallengeMatchmakingNode>();
    accept.successCommandFactory = enterMatch;
    auto& matchmaking = builder.Add<ChallengeFriendMatchmakingNode>();
    matchmaking.successCommandFactory = enterMatch;
    auto& challenge = builder.Add<ChallengeFriendWaitForAcceptNode>();
    challenge.nextCommandFactory = CommandTo{matchmaking};
    challenge.acceptedChallengeCommandFactory = CommandTo{accept};
    auto& rematch = builder.Add<RematchFriendChallengeMatchmakingNode>();
    rematch.nextCommandFactory = CommandTo{challenge};
    rematch.acceptedChallengeCommandFactory = CommandTo{accept};
    finish.rematchCommandFactory = CommandTo{rematch};

    builder.AddMessageHandler<ChallengeFriendMessage>(
        [&](const auto& message) { return challenge.CreateCommand(message.friendId); });
    builder.AddMessageHandler<AcceptChallengeMessage>(
        [&](const auto& message) { return accept.CreateCommand(message.friendId); });
    return builder.Add<DeckAndStyleCheckNode>(
        {builder.Add<FriendlyMatchHubNode>({challenge, matchmaking, accept, online, rematch})});
}

NavigationNodeBase& AddTestFight(Builder& builder)
{
    auto& finish = builder.Add<EmptyFinishBattleNode>({}, "test");
    const Battle battle = AddBattle<RunOfflineBattleNode>(builder, finish, "test");
    finish.rematchCommandFactory = CommandTo{battle.run};
    auto& match = AddOfflineMatch(builder, battle, true);
    builder.AddMessageHandler<RunTestBattleMessage>(CommandTo{match});
    return builder.Add<DeckAndStyleCheckNode>({match});
}

NavigationNodeBase& AddTutorial(Builder& builder)
{
    constexpr const char* k_battleType = "basic_tutorial";
    auto& finish = builder.Add<BattleTutorialCompleteNode>({}, k_battleType);
    auto& run = builder.Add<RunTutorialBattleSimulationNode>({}, k_battleType);
    run.nextCommandFactory = CommandTo{finish};
    auto& load = builder.Add<LoadBattleNode>();
    load.nextCommandFactory = CommandTo{run};
    auto& battle = builder.Add<RunTutorialBattleNode>({load, run, finish});
    auto& create = builder.Add<CreateTutorialBattleNode>({}, "BasicBattleTutorial");
    create.nextCommandFactory = CommandTo{battle};
    auto& match = builder.Add<RunTutorialMatchNode>({create, battle});
    builder.AddMessageHandler<RunTutorialBattleMessage>(CommandTo{match});
    return match;
}

} // namespace

BattleFlows AddBattles(Builder& builder)
{
    return {AddRandomFight(builder), AddFriendlyFight(builder), AddTestFight(builder), AddTutorial(builder)};
}

} // namespace ZUB
