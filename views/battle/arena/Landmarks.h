#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;

// The landmarks of the clearing, taller than the crowd in front of them. Several of a kind stand all around; `first` is
// the angle of the first of them, in degrees.
void PrintGates(Platform::SceneObject& near, Press& press, float first);
void PrintSnowyGates(Platform::SceneObject& near, Press& press, float first);
void PrintTowers(Platform::SceneObject& near, Press& press, float first); // towers on which drummers play
void PrintBridges(Platform::SceneObject& near, Press& press, float first);
inline constexpr float k_betweenLandmarks = 36; // degrees between neighbouring landmarks of any kind

} // namespace ZUB
