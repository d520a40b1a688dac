#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;

// Where fighters train: windows of paper between posts, and before them what they train with.
void PrintEquipment(Platform::SceneObject& near, Press& press);
void PrintWalls(Platform::SceneObject& near, Press& press);

} // namespace ZUB
