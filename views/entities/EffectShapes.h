#pragma once

#include "platform/scene/Geometry.h"

#include <string_view>
#include <vector>

namespace ZUB
{

// What a particle looks like: flat, with a line of ink around it, as everything in this game.
struct EffectShape
{
    std::string_view name;
    // Around the middle, which sees all of it; a shape that fills its size reaches to 1.
    std::vector<Platform::Vector2> outline;
    float ink = 0;      // the line's width, as a share of the shape
    float hole = 0;     // the share that is cut out of the middle
    float behind = 0;   // metres that it lies deeper in the picture, or nearer: whoever stands before it hides it
    bool rests = false; // on the floor, which would cut it off
};

// The plain disc for a name that there isn't.
const EffectShape& FindEffectShape(std::string_view name);

} // namespace ZUB
