#pragma once

namespace ZUB
{

class BattleModel;

// The crowd's excitement. It follows from confirmed ticks alone, so that nobody cheers at a blow that a rollback
// undoes.
struct CrowdExcitement
{
    enum class Cry
    {
        None,
        Ooh,
        Gasp, // somebody is nearly beaten
        Roar
    };
    static constexpr float k_reactionTicks = 8; // delay between an event and the crowd's cry

    float heat = 0; // 0 to 1: rises with blows, most in a combo, and falls within seconds
    Cry cry = Cry::None;
    int cryTick = -1000; // the tick of the event that caused the cry

    void Advance(const BattleModel& model); // call after each confirmed tick

    friend bool operator==(const CrowdExcitement&, const CrowdExcitement&) = default;
};

} // namespace ZUB
