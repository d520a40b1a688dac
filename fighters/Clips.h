#pragma once

#include "fighters/Timing.h"
#include "platform/figure/FigureClip.h"

#include <memory>
#include <string>
#include <vector>

namespace Art
{

struct NamedClip
{
    std::string name; // the state's name, or the performance's
    std::shared_ptr<const Platform::FigureClip> clip;
    bool isLooping = false;
    bool isVariant = false; // a state's other clip, for light, heavy or ranged hits; has no recipe of its own
};

// A clip for each state and performance. Throws std::runtime_error, naming a state that has none.
std::vector<NamedClip> MakeClips(const std::vector<Timing>& timings, const Platform::Skeleton& referenceBody);

} // namespace Art
