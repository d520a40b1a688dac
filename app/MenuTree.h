#pragma once

#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

// The home screen's children, apart from fights, cards and settings. Friends are challenged from their list.
NavigationNodes AddMenus(NavigationTree::Builder& builder, NavigationNodeBase& friendlyFight);

} // namespace ZUB
