#pragma once

#include "simulation/BattleConstants.h"
#include "simulation/BattlerInputState.h"
#include "simulation/GameInputActions.h"

#include <algorithm>

namespace ZUB
{

// Input buffering: a press stays valid for some ticks, so that pressing just before the battler can act still counts.
struct InputBuffer
{
    static int FirstTick(int tick) { return std::max(0, tick - BattleConstants::InputBufferSize + 1); }
    static int Slot(int tick) { return tick % BattleConstants::InputBufferSize; }

    // Codes can come from other clients, so unknown ones are stored as Invalid.
    static void Add(BattlerInputState& input, int tick, int code)
    {
        const bool isKnown = code >= 0 && code <= static_cast<int>(GameInputActions::Super32);
        input.inputBuffer[Slot(tick)] =
            static_cast<std::uint8_t>(isKnown ? code : static_cast<int>(GameInputActions::Invalid));
        input.inputUsed.Remove(Slot(tick));
    }

    static GameInputActions Chosen(const BattlerInputState& input)
    {
        return input.chosenInputTick == -1 ? GameInputActions::Invalid
                                           : GameInputActions{input.inputBuffer[Slot(input.chosenInputTick)]};
    }

    // Chooses the valid press with the highest priority. Among equals, it chooses the oldest.
    static void Choose(BattlerInputState& input, int tick)
    {
        input.chosenInputTick = -1;
        if (input.validInput.IsEmpty())
            return;
        int best = -1;
        ForEachPress(input, tick, [&](int pressTick, int, GameInputActions code) {
            if (!input.validInput.Has(static_cast<int>(code)) || Priority(code) <= best)
                return;
            best = Priority(code);
            input.chosenInputTick = pressTick;
        });
    }

    // Marks the chosen press and all older ones as used.
    static void UseChosen(BattlerInputState& input, int tick)
    {
        ForEachPress(input, tick, [&](int pressTick, int slot, GameInputActions) {
            if (pressTick <= input.chosenInputTick)
                input.inputUsed.Add(slot);
        });
    }

    // Calls visit(tick, slot, code) for each press that isn't used yet, oldest first.
    static void ForEachPress(const BattlerInputState& input, int tick, auto&& visit)
    {
        int slot = Slot(FirstTick(tick));
        for (int t = FirstTick(tick); t <= tick; ++t)
        {
            if (!input.inputUsed.Has(slot))
                visit(t, slot, GameInputActions{input.inputBuffer[slot]});
            slot = slot + 1 == BattleConstants::InputBufferSize ? 0 : slot + 1;
        }
    }
};

} // namespace ZUB
