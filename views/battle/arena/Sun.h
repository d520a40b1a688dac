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
    float size = 1; // 0 if clouds hide the sun
    float height = 4;
    float aside = 0; // degrees to the right; 0 is straight behind the fighters
};

SunLook SunOf(Mood mood);

// Adds the sun and its rays, which fill the sky.
void PrintSun(Platform::SceneObject& sun, Press& press);
// Adds rays on the floor that converge below the sun. Only shown during supers and at the battle's end.
void PrintBeams(Platform::SceneObject& beams, Press& press);
void ScaleSun(Platform::SceneObject& sun, float size, float rays);

} // namespace ZUB
