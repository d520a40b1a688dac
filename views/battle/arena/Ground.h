#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;
class Wind;

// The pattern on the floor repeats in squares of this size, in metres.
inline constexpr float k_groundSize = 16;

void PrintPlain(Platform::SceneObject& floor, Press& press);   // the plain floor, up to the horizon
void PrintStrokes(Platform::SceneObject& floor, Press& press); // a pattern like knife cuts in wood
void PrintWaves(Platform::SceneObject& floor, Press& press);   // a pattern like raked sand
void PrintPuddles(Platform::SceneObject& floor, Press& press, Wind& wind);
void PrintMats(Platform::SceneObject& floor, Press& press);
void PrintRing(Platform::SceneObject& ring, Press& press); // a brighter circle around the fighters

// Adds heaps of leaves, each as a child object, so that each can wrap around the camera.
void ScatterLeaves(Platform::SceneObject& things, Press& press, float size);

} // namespace ZUB
