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
    float height = 4;
    float aside = 0; // degrees, from behind the fighters to the right
};

SunLook SunOf(Mood mood);

// With its rays, which fill the sky.
void PrintSun(Platform::SceneObject& sun, Press& press);
// The rays on a poster's floor, which converge below the sun.
void PrintBeams(Platform::SceneObject& beams, Press& press);
void ScaleSun(Platform::SceneObject& sun, float size, float rays);

} // namespace ZUB
