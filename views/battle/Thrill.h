#pragma once

namespace ZUB
{

class BattleModel;

// How the fight carries away whoever watches. Follows from the battle's ticks alone, and goes back along with them.
struct Thrill
{
    enum class Cry
    {
        None,
        Ooh,
        Gasp, // somebody is nearly beaten
        Roar
    };
    // Ticks until they answer: a blow that was only foreseen is taken back by then.
    static constexpr float k_surprise = 8;

    float heat = 0; // 0 to 1: rises with blows, those of a row the most, and cools down within seconds
    Cry cry = Cry::None;
    int cryTick = -1000; // when they saw the reason for it

    // After each tick, and a part of one at a frame's end.
    void Advance(const BattleModel& model, float share);

    friend bool operator==(const Thrill&, const Thrill&) = default;
};

} // namespace ZUB
