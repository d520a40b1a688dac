#pragma once

#include "platform/scene/Geometry.h"

#include <string_view>
#include <vector>

namespace ZUB
{

// The shape of a particle: flat, with an ink outline like everything in this game.
struct EffectShape
{
    std::string_view name;
    // A polygon around the centre, from which every point has to be visible. A radius of 1 fills the particle's size.
    std::vector<Platform::Vector2> outline;
    float ink = 0;      // the outline's width, as a share of the shape's radius
    float hole = 0;     // radius of the hole in the middle, as a share of the shape's radius
    float behind = 0;   // metres farther from the camera, so that fighters hide it; negative for nearer
    bool rests = false; // kept above the floor, which would clip it
};

// Returns the disc if the name is unknown.
const EffectShape& FindEffectShape(std::string_view name);

} // namespace ZUB
