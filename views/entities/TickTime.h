#pragma once

#include <ostream>
#include <string_view>

namespace ZUB
{

constexpr float k_frameDuration = 0.016666668F; // seconds per tick

// How a view's own time advances in one tick of the battle.
enum class TickAdvanceType
{
    Normal = 0,
    Paused = 1,
    Slow = 2,              // the view stays on its tick; only partialTick advances
    VerySlow = 3,          // the same as Slow
    CreatedAtEndOfTick = 4 // the view's time begins with the next tick
};

// The tick that is shown.
struct TickInfo
{
    bool isPredicted = false; // may still be rolled back
    float factor = 1;         // the fraction that is shown; below 1 only on a frame's last tick
};

// A view's own time, which can stand still while the battle goes on.
struct TickTime
{
    int tick = 0;
    int partialTick = 0; // how many ticks of the battle the view has been held on `tick`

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

    // The view's own time in seconds. It doesn't advance while the view is held on a tick.
    float GetTime() const { return static_cast<float>(tick) * k_frameDuration; }

    friend bool operator==(const TickTime&, const TickTime&) = default;
    friend std::ostream& operator<<(std::ostream& out, const TickTime& time)
    {
        return out << "Tick: " << time.tick << ", PartialTick: " << time.partialTick;
    }
};

// The entity from which a pose, index or layer is taken.
enum class PoseSource
{
    Self = 0,
    Owner = 1, // the battler that the entity belongs to; a battler is his own owner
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
