#pragma once

#include "fighters/Beats.h"

#include <string_view>

namespace Art
{

// The pose of this name, for the way back from a blow. If the fighter holds a blade in `hit`, the blade points up.
Pose Back(std::string_view name, const Pose& hit);

// Appends the recovery from a blow to the guard: at `by`, the fighter has both feet under him again. If there are many
// recovery frames, he stands bent over and pants, so that players see that he is open.
void Recover(Choreography& moves, const Pose& hit, float by, float end);

} // namespace Art
