#pragma once

#include "views/battle/arena/Scissors.h"

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;
class Wind;

// Paper lanterns around the fight.
std::vector<Spot> LanternSpots();
void PrintLanternsOnPoles(Platform::SceneObject& near, Press& press, Wind& wind);
void PrintHangingLanterns(Platform::SceneObject& near, Press& press, Wind& wind);

} // namespace ZUB
