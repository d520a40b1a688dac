#pragma once

namespace ZUB
{

struct BattleConstants
{
    static constexpr int TicksPerSecond = 60;
    static constexpr int TimeLimitTicks = 10800;
    static constexpr int EndlessTimeLimitTicks = -1;

    static constexpr int KOFinishTicks = 120; // between the KO pause and the outro
    static constexpr int OutroTicks = 30;

    static constexpr int InputBufferSize = 10;

    static constexpr int DeckSize = 8; // distinct cards
    static constexpr int CardCopies = 3;
    static constexpr int HandSize = 4;
    static constexpr int QueueSize = 6; // cards in one super, at most

    static constexpr int InitialHealth = 3000;
    static constexpr int MaxStamina = 20; // in points, like the next two constants
    static constexpr int InitialStamina = 5;
    static constexpr int TestInitialStamina = 20;
    static constexpr int TicksPerStamina = 90;

    static constexpr int TicksPerDodgeStalingRecover = 120; // ticks to lose one staling tier, see DodgeTier()
    static constexpr int InitialTicksPerDodgeStalingRecover = 60;

    static constexpr int PartialTicksPerTick = 60;
    static constexpr int PartialTicksPerPausedUpdate = 1;
    static constexpr int PartialTicksPerKOPauseUpdate = 1;
};

} // namespace ZUB
