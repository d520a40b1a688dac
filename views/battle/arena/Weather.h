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
    // The place has to follow the fight.
    void Print(Platform::SceneObject& place, Press& press, Mood mood, bool isBehindWindows);
    void Show(float tick, bool isOn) const;

private:
    struct Fall
    {
        Platform::Ref<Platform::SceneObject> pieces;
        float speed;  // metres a second; rises when it is negative
        float wind;   // degrees a second around the fight
        float height; // after which all repeats
    };
    std::vector<Fall> _falls;
};

} // namespace ZUB
