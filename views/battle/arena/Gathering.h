#pragma once

#include "platform/scene/Geometry.h"

namespace ZUB
{

// The centre of the crowd around a fight. It follows the fighters with a delay: a dash brings them nearer to the crowd,
// but never into it.
class Gathering
{
public:
    Platform::Vector3 Follow(Platform::Vector3 fight, float tick);

private:
    Platform::Vector3 _middle;
    float _tick = -1; // the tick of the last update; -1 before the first one
};

} // namespace ZUB
