#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;

// What one remembers of a clearing, taller than all who stand before it. There are some of each all around; the first
// one's angle is in degrees.
void PrintGates(Platform::SceneObject& near, Press& press, float first);
void PrintSnowyGates(Platform::SceneObject& near, Press& press, float first);
void PrintTowers(Platform::SceneObject& near, Press& press, float first); // where drummers play
void PrintBridges(Platform::SceneObject& near, Press& press, float first);
inline constexpr float k_betweenLandmarks = 36; // where others have room

} // namespace ZUB
