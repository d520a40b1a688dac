#pragma once

#include <ostream>
#include <string_view>

namespace ZUB
{

constexpr float k_frameDuration = 0.016666668F; // of a tick, in seconds

// How a view's own time moves in one tick.
enum class TickAdvanceType
{
    Normal = 0,
    Paused = 1,
    Slow = 2, // the tick is held
    VerySlow = 3,
    CreatedAtEndOfTick = 4 // its time begins with the next tick
};

// The tick that is shown.
struct TickInfo
{
    bool isPredicted = false; // may still be rolled back
    float factor = 1;         // the fraction that is shown; below 1 only on a frame's last tick
};

// A view's own running time.
struct TickTime
{
    int tick = 0;
    int partialTick = 0; // ticks that it has been held at this one

    TickTime Advance(TickAdvanceType advanceType) const
    {
        switch (advanceType)
        {
        case TickAdvanceType::Paused:
        case TickAdvanceType::CreatedAtEndOfTick:
            return *this;
        case TickAdvanceType::Slow:
        case TickAdvanceType::VerySlow:
            return {tick, partialTick + 1};
        default:
            return {tick + 1, 0};
        }
    }

    // In seconds. While the tick is held, it stands still.
    float GetTime() const { return static_cast<float>(tick) * k_frameDuration; }

    friend bool operator==(const TickTime&, const TickTime&) = default;
    friend std::ostream& operator<<(std::ostream& out, const TickTime& time)
    {
        return out << "Tick: " << time.tick << ", PartialTick: " << time.partialTick;
    }
};

// Whose pose, index or layer a recipe uses.
enum class PoseSource
{
    Self = 0,
    Owner = 1, // the battler that it belongs to; a battler belongs to itself
    Target = 2 // the battler that the owner fights
};

constexpr std::string_view GetPoseTag(PoseSource poseSource)
{
    switch (poseSource)
    {
    case PoseSource::Self:
        return "PoseSourceSelf";
    case PoseSource::Owner:
        return "PoseSourceOwner";
    case PoseSource::Target:
        return "PoseSourceTarget";
    default:
        return "PoseSourceUnknown";
    }
}

} // namespace ZUB
