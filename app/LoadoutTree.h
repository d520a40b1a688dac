#pragma once

#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

// The screens for cards and move sets, as a child for the home screen's node.
NavigationNodeBase& AddLoadout(NavigationTree::Builder& builder);

} // namespace ZUB
