#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;

// With its rays, which fill the sky.
void PrintSun(Platform::SceneObject& sun, Press& press);
// Those on a poster's floor: they run towards the sun, and meet below it.
void PrintBeams(Platform::SceneObject& beams, Press& press);

} // namespace ZUB
