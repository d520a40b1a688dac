#pragma once

#include "simulation/BattleConstants.h"
#include "simulation/BattlerInputState.h"
#include "simulation/GameInputActions.h"

#include <algorithm>

namespace ZUB
{

// A press counts for a while, so that one made just before a battler is free still takes effect.
struct InputBuffer
{
    static int FirstTick(int tick) { return std::max(0, tick - BattleConstants::InputBufferSize + 1); }
    static int Slot(int tick) { return tick % BattleConstants::InputBufferSize; }

    // Codes come from outside: whatever isn't one is stored as Invalid.
    static void Add(BattlerInputState& input, int tick, int code)
    {
        const bool isKnown = code >= 0 && code <= static_cast<int>(GameInputActions::Super32);
        input.InputBuffer[Slot(tick)] =
            static_cast<std::uint8_t>(isKnown ? code : static_cast<int>(GameInputActions::Invalid));
        input.InputUsed.Remove(Slot(tick));
    }

    static GameInputActions Chosen(const BattlerInputState& input)
    {
        return input.ChosenInputTick == -1 ? GameInputActions::Invalid
                                           : GameInputActions{input.InputBuffer[Slot(input.ChosenInputTick)]};
    }

    // The highest priority wins, then the oldest press.
    static void Choose(BattlerInputState& input, int tick)
    {
        input.ChosenInputTick = -1;
        if (input.ValidInput.IsEmpty())
            return;
        int best = -1;
        ForEachPress(input, tick, [&](int pressTick, int, GameInputActions code) {
            if (!input.ValidInput.Has(static_cast<int>(code)) || Priority(code) <= best)
                return;
            best = Priority(code);
            input.ChosenInputTick = pressTick;
        });
    }

    // With the chosen input all older ones are used up.
    static void UseChosen(BattlerInputState& input, int tick)
    {
        ForEachPress(input, tick, [&](int pressTick, int slot, GameInputActions) {
            if (pressTick <= input.ChosenInputTick)
                input.InputUsed.Add(slot);
        });
    }

    // Visits what isn't used yet, oldest first, as (tick, slot, code).
    static void ForEachPress(const BattlerInputState& input, int tick, auto&& visit)
    {
        int slot = Slot(FirstTick(tick));
        for (int t = FirstTick(tick); t <= tick; ++t)
        {
            if (!input.InputUsed.Has(slot))
                visit(t, slot, GameInputActions{input.InputBuffer[slot]});
            slot = slot + 1 == BattleConstants::InputBufferSize ? 0 : slot + 1;
        }
    }
};

} // namespace ZUB
