#pragma once

#include "platform/scene/Geometry.h"

namespace ZUB
{

// The middle of those who stand around a fight. They come along with it, but take their time: who dashes gets nearer to
// them, yet never into their midst.
class Gathering
{
public:
    Platform::Vector3 Follow(Platform::Vector3 fight, float tick);

private:
    Platform::Vector3 _middle;
    float _tick = -1; // of the last step
};

} // namespace ZUB
