#pragma once

#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

// Adds the home screen's children, apart from fights, cards and settings. `friendlyFight` is the node for battles that
// start from the friends list.
NavigationNodes AddMenus(NavigationTree::Builder& builder, NavigationNodeBase& friendlyFight);

} // namespace ZUB
