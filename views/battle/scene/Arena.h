#pragma once

#include "platform/base/Color.h"

#include <cstdint>

namespace Platform
{
class Scene;
}

namespace ZUB
{

class InfiniteArenaView;

// Where a fight takes place. Always duller than the fighters.
struct ArenaLook
{
    Platform::Color floor;
    Platform::Color floorPattern;
    Platform::Color horizon;
    Platform::Color zenith;
    Platform::Color ambient; // what the light leaves on the fighters' dark side
    enum class Scenery : std::uint8_t
    {
        None,
        Trees, // below hills and a moon
        Hall   // with posts and lanterns
    };
    Scenery scenery = Scenery::None;
    enum class Mood : std::uint8_t
    {
        Evening,
        Morning,
        Night,
        Noon
    };
    Mood mood = Mood::Evening; // of the forest

    ArenaLook In(Mood other) const
    {
        ArenaLook look = *this;
        look.mood = other;
        return look;
    }
    ArenaLook Simplified() const
    {
        ArenaLook look = *this;
        look.scenery = Scenery::None;
        return look;
    }

    static const ArenaLook forest;
    static const ArenaLook training;
};

// Tells the view what comes along with its camera.
void AddArena(Platform::Scene& scene, const ArenaLook& look, InfiniteArenaView& view);

} // namespace ZUB
