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

// The navigation tree of the whole game: all screens, and what leads from one to the next.
GameTree CreateNavigationTree();

} // namespace ZUB
