#pragma once

#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

// What hangs below the home screen, apart from fights, cards and settings.
NavigationNodes AddMenus(NavigationTree::Builder& builder);

} // namespace ZUB
