#pragma once

#include "fighters/Beats.h"

#include <string_view>

namespace Art
{

// For all who strike: a pose on the way back from the blow. A blade comes back with its tip up.
Pose Back(std::string_view name, const Pose& hit);

// From where a blow has left the fighter to his guard: at "by", he has both feet under him again. Whoever is open for
// longer than that takes is seen to be: he is bent over, pants, and pulls himself together.
void Recover(Choreography& moves, const Pose& hit, float by, float end);

} // namespace Art
