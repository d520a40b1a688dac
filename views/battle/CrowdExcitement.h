#pragma once

namespace ZUB
{

class BattleModel;

// The crowd's excitement. It depends on the battle's ticks alone, and rolls back along with them.
struct CrowdExcitement
{
    enum class Cry
    {
        None,
        Ooh,
        Gasp, // somebody is nearly beaten
        Roar
    };
    // The crowd's reaction time in ticks: by then, a mispredicted blow has been rolled back.
    static constexpr float k_reactionTicks = 8;

    float heat = 0; // 0 to 1: rises with blows, most in a combo, and falls within seconds
    Cry cry = Cry::None;
    int cryTick = -1000; // the tick of the event that caused the cry

    // Call after each tick. The share is below 1 for a partial tick at a frame's end.
    void Advance(const BattleModel& model, float share);

    friend bool operator==(const CrowdExcitement&, const CrowdExcitement&) = default;
};

} // namespace ZUB
