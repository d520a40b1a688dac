#include "app/BattleTree.h"

#include "flow/battle/BattleHubs.h"
#include "flow/battle/FinishBattleNodes.h"
#include "flow/battle/MatchNodes.h"
#include "flow/battle/RunBattleNodes.h"
#include "framework/messaging/MenuMessages.h"

// Nodes are made before those that lead to them from above, so read each function from its end.
namespace ZUB
{
namespace
{

using Builder = NavigationTree::Builder;

struct Match
{
    RunOfflineMatchNode& match;
    RunBattleSimulationNode& run;
};

Match AddOfflineMatch(Builder& builder, BattleResultNodeBase& finish, const char* battleType, bool isTestBattle)
{
    auto& run = builder.Add<RunBattleSimulationNode>({}, battleType);
    run.nextCommandFactory = CommandTo{finish};
    auto& load = builder.Add<LoadBattleNode>();
    load.nextCommandFactory = CommandTo{run};
    auto& battle = builder.Add<RunOfflineBattleNode>({load, run, finish});
    auto& create = builder.Add<CreateOfflineBattleNode>({}, isTestBattle);
    create.nextCommandFactory = CommandTo{battle};
    return {builder.Add<RunOfflineMatchNode>({create, battle}), run};
}

NavigationNodeBase& AddRandomFight(Builder& builder)
{
    auto& finish = builder.Add<FinishBattleNode>({}, "offline");
    const Match match = AddOfflineMatch(builder, finish, "offline", false);
    auto& fights = builder.Add<NavigationHubNode>({match.match});
    finish.rematchCommandFactory = CommandTo{fights}; // out of the match, so that the next one has a scope of its own
    builder.AddMessageHandler<StartFightMessage>(CommandTo{fights});
    return builder.Add<DeckAndStyleCheckNode>({fights});
}

NavigationNodeBase& AddTestFight(Builder& builder)
{
    auto& finish = builder.Add<EmptyFinishBattleNode>({}, "test");
    const Match match = AddOfflineMatch(builder, finish, "test", true);
    finish.rematchCommandFactory = CommandTo{match.run};
    builder.AddMessageHandler<RunTestBattleMessage>(CommandTo{match.match});
    return builder.Add<DeckAndStyleCheckNode>({match.match});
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
    return {AddRandomFight(builder), AddTestFight(builder), AddTutorial(builder)};
}

} // namespace ZUB
