#pragma once

#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

// Cards and move sets, as a child for the home screen.
NavigationNodeBase& AddLoadout(NavigationTree::Builder& builder);

} // namespace ZUB
