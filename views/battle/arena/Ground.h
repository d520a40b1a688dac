#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;
class Wind;

// What lies on the floor repeats in squares of that size, in metres.
inline constexpr float k_groundSize = 16;

void PrintPlain(Platform::SceneObject& floor, Press& press);   // as far as one sees
void PrintStrokes(Platform::SceneObject& floor, Press& press); // as of a knife in wood
void PrintWaves(Platform::SceneObject& floor, Press& press);   // as of raked sand
void PrintPuddles(Platform::SceneObject& floor, Press& press, Wind& wind);
void PrintMats(Platform::SceneObject& floor, Press& press);
void PrintRing(Platform::SceneObject& ring, Press& press); // brighter, around the fighters

// A few things that lie about, each a child.
void ScatterLeaves(Platform::SceneObject& things, Press& press, float size);

} // namespace ZUB
