#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;

// The distant background, all around.
void PrintHills(Platform::SceneObject& far, Press& press);
void PrintPagodas(Platform::SceneObject& far, Press& press);
void PrintMountains(Platform::SceneObject& far, Press& press); // behind the hills, with snow on their tops
void PrintClouds(Platform::SceneObject& far, Press& press);
void PrintStars(Platform::SceneObject& far, Press& press);

} // namespace ZUB
