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
    std::string name; // the state's, or the menu's for its pose
    std::shared_ptr<const Platform::FigureClip> clip;
    bool isLooping = false;
    bool isVariant = false; // shown by another's recipe, after light or heavy blows or those from afar
};

// A clip for each state, made on the usual body. Throws std::runtime_error, naming a state that has none.
std::vector<NamedClip> MakeClips(const std::vector<Timing>& timings, const Platform::Skeleton& usualBody);

} // namespace Art
