#pragma once

#include "views/battle/arena/ArenaLook.h"

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;

struct SunLook
{
    float size = 1; // 0 behind the clouds
    float height = 0;
};

SunLook SunOf(Mood mood);

// With its rays, which fill the sky.
void PrintSun(Platform::SceneObject& sun, Press& press);
// Those on a poster's floor: they run towards the sun, and meet below it.
void PrintBeams(Platform::SceneObject& beams, Press& press);
void ShowSun(Platform::SceneObject& sun, const SunLook& look);

} // namespace ZUB
