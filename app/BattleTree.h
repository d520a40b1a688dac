#pragma once

#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

// A navigation node for each kind of battle. The nodes that start battles take these as children.
struct BattleFlows
{
    NavigationNodeBase& random; // the only kind that counts for trophies and rewards
    NavigationNodeBase& friendly;
    NavigationNodeBase& test;
    NavigationNodeBase& tutorial;
};

BattleFlows AddBattles(NavigationTree::Builder& builder);

} // namespace ZUB
