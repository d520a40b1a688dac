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

} // namespace ZUB
