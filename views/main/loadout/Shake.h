#pragma once

#include "views/framework/WidgetTransition.h"

namespace ZUB
{

// Starts or stops shaking a slot by this many degrees. The player has to choose one of the shaking slots.
void Shake(const Slot& slot, bool shakes, float degrees);

} // namespace ZUB
