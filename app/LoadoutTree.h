#pragma once

#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

// Cards and move sets, to hang below the home screen.
NavigationNodeBase& AddLoadout(NavigationTree::Builder& builder);

} // namespace ZUB
