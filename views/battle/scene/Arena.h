#pragma once

#include "platform/base/Color.h"

namespace Platform
{
class Scene;
}

namespace ZUB
{

// Where a fight takes place. Always duller than the fighters.
struct ArenaLook
{
    Platform::Color floor;
    Platform::Color floorPattern;
    Platform::Color horizon;
    Platform::Color zenith;
    Platform::Color ambient; // what the light leaves on the fighters' dark side
    bool hasScenery = true;

    ArenaLook Simplified() const
    {
        ArenaLook look = *this;
        look.hasScenery = false;
        return look;
    }

    static const ArenaLook forest;
    static const ArenaLook training;
};

void AddArena(Platform::Scene& scene, const ArenaLook& look);

} // namespace ZUB
