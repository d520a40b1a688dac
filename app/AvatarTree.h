#pragma once

#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

// The avatar editor, which can also create an avatar from a photo.
NavigationNodeBase& AddAvatarEditor(NavigationTree::Builder& builder);

} // namespace ZUB
