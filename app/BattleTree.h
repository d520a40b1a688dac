#pragma once

#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

// All battles, as children for the screens that start them.
struct BattleFlows
{
    NavigationNodeBase& random; // counts for trophies and rewards
    NavigationNodeBase& friendly;
    NavigationNodeBase& test;
    NavigationNodeBase& tutorial;
};

BattleFlows AddBattles(NavigationTree::Builder& builder);

} // namespace ZUB
