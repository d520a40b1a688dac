#pragma once

#include "framework/navigation/NavigationTree.h"

#include <memory>

namespace ZUB
{

struct GameTree
{
    std::unique_ptr<NavigationTree> tree;
    NavigationCommand firstCommand;
};

// The flow of the whole game.
GameTree CreateNavigationTree();

// The flow of a demo: a ready-made player, who fights on the server that was entered (DemoConnectionSettings).
GameTree CreateDemoTree();

} // namespace ZUB
