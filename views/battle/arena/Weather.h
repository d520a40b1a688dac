#pragma once

#include "platform/scene/Ref.h"
#include "views/battle/arena/ArenaLook.h"

#include <vector>

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;

// What falls or rises behind the fighters: leaves, sparks, rain or snow, depending on the mood.
class Weather
{
public:
    // `place` has to be an object that moves along with the fight.
    void Print(Platform::SceneObject& place, Press& press, Mood mood, bool isBehindWindows);
    void Show(float tick, bool isOn) const;

private:
    struct Fall
    {
        Platform::Ref<Platform::SceneObject> pieces;
        float speed;  // metres per second; negative values rise
        float wind;   // degrees a second around the fight
        float height; // metres after which the pieces repeat
    };
    std::vector<Fall> _falls;
};

} // namespace ZUB
