#pragma once

#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

// The nodes of all battles, as children for the nodes that start them.
struct BattleFlows
{
    NavigationNodeBase& random; // counts for trophies and rewards
    NavigationNodeBase& friendly;
    NavigationNodeBase& test;
    NavigationNodeBase& tutorial;
};

BattleFlows AddBattles(NavigationTree::Builder& builder);

} // namespace ZUB
