#pragma once

#include "views/framework/WidgetTransition.h"

namespace ZUB
{

// Lets a slot tremble by this many degrees, because the player is to choose it, or brings it to rest.
void Shake(const Slot& slot, bool shakes, float degrees);

} // namespace ZUB
