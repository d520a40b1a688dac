#pragma once

#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

// Where the player makes a fighter of their own, also from a photo.
NavigationNodeBase& AddAvatarEditor(NavigationTree::Builder& builder);

} // namespace ZUB
