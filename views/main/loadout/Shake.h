#pragma once

#include "views/framework/WidgetTransition.h"

namespace ZUB
{

// Starts or stops shaking a slot by this many degrees, which tells the player to choose one.
void Shake(const Slot& slot, bool shakes, float degrees);

} // namespace ZUB
