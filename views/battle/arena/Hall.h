#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;
class Wind;

// The training hall: posts and a roof, paper windows or an open side, and the training equipment in front of them.
void PrintEquipment(Platform::SceneObject& near, Press& press, Wind& wind);
void PrintWalls(Platform::SceneObject& near, Press& press);
void PrintWindows(Platform::SceneObject& near, Press& press);
void PrintRailing(Platform::SceneObject& near, Press& press, Wind& wind); // with curtains above

} // namespace ZUB
