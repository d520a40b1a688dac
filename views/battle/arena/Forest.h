#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;

// A clearing at the time of a feast: lanterns, gates and banners near, trees and hills far away.
void PrintFeast(Platform::SceneObject& near, Press& press);
void PrintTrees(Platform::SceneObject& far, Press& press);
void PrintHills(Platform::SceneObject& far, Press& press);

} // namespace ZUB
