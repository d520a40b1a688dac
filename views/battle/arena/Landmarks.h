#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;

// What one remembers of a clearing, taller than all who stand before it.
void PrintGates(Platform::SceneObject& near, Press& press, bool areSnowy);
void PrintTowers(Platform::SceneObject& near, Press& press); // where drummers play
void PrintBridges(Platform::SceneObject& near, Press& press);

} // namespace ZUB
