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
    std::string name; // the name of a state, or one from AllPerformances
    std::shared_ptr<const Platform::FigureClip> clip;
    bool isLooping = false;
    bool isVariant = false; // a state's extra clip, for light, heavy or ranged hits; used by the state's recipe
};

// The clips of all states and of AllPerformances. Throws std::runtime_error, naming a state that has none.
std::vector<NamedClip> MakeClips(const std::vector<Timing>& timings, const Platform::Skeleton& referenceBody);

} // namespace Art
