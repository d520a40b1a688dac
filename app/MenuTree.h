#pragma once

#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

// The home screen's children, apart from fights, cards and settings. friendlyFight starts from the friends list.
NavigationNodes AddMenus(NavigationTree::Builder& builder, NavigationNodeBase& friendlyFight);

} // namespace ZUB
