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

} // namespace ZUB
