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

// Who watches, in two rows around the fight: on their feet, or seated on the floor of a hall. They stir, and jump up
// when something happens.
class Crowd
{
public:
    void Gather(Platform::SceneObject& place, Press& press, bool areSeated, int rows);
    // The excitement goes from 0 to 1.
    void Show(float tick, float excitement) const;

private:
    // People who move together. There are two drawings of them.
    struct Group
    {
        Platform::Ref<Platform::SceneObject> watching;
        Platform::Ref<Platform::SceneObject> cheering;
    };
    std::vector<Group> _groups;
};

// Above some of them.
void PrintUmbrellas(Platform::SceneObject& people, Press& press);

} // namespace ZUB
