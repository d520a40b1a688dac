#pragma once

#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

// Battles against the machine, to hang below the home screen.
struct BattleFlows
{
    NavigationNodeBase& random; // counts for trophies and rewards
    NavigationNodeBase& test;
    NavigationNodeBase& tutorial;
};

BattleFlows AddBattles(NavigationTree::Builder& builder);

} // namespace ZUB
