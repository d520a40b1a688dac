#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;
class Wind;

// Where fighters train: posts and a roof, windows of paper or an open side, and before them what they train with.
void PrintEquipment(Platform::SceneObject& near, Press& press, Wind& wind);
void PrintWalls(Platform::SceneObject& near, Press& press);
void PrintWindows(Platform::SceneObject& near, Press& press);
void PrintRailing(Platform::SceneObject& near, Press& press, Wind& wind); // with curtains above

} // namespace ZUB
