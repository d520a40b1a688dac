#pragma once

#include "platform/scene/Ref.h"

#include <vector>

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;

// The crowd, in up to two rows around the fight: standing, or seated on the floor of a hall. It stirs, and jumps up
// when something happens.
class Crowd
{
public:
    void Gather(Platform::SceneObject& place, Press& press, bool areSeated, int rows);
    // The excitement goes from 0 to 1.
    void Show(float tick, float excitement) const;

private:
    // People who move together. One object shows them watching, the other one cheering.
    struct Group
    {
        Platform::Ref<Platform::SceneObject> watching;
        Platform::Ref<Platform::SceneObject> cheering;
    };
    std::vector<Group> _groups;
};

// Adds umbrellas above some people of the crowd.
void PrintUmbrellas(Platform::SceneObject& people, Press& press);

} // namespace ZUB
