#pragma once

#include "simulation/BitSet32.h"
#include "simulation/ByteList.h"

#include <array>
#include <cstdint>

namespace ZUB
{

// What a player has pressed and holds.
//
// Cards are indexes into BattlerData::Deck and lie in this order: 4 hand slots, the draw pile, what was played, and
// the queue of the running super, whose first card is the last entry and whose newest is its lowest.
struct BattlerInputState
{
    ByteList InputBuffer;    // the code of tick t is entry t % 10
    BitSet32 InputUsed;      // likewise
    int ChosenInputTick = 0; // -1: none
    int ComboStep = 0;
    ByteList Cards;
    int DeckSize = 0; // of the draw pile; at 0 it is refilled before the next draw
    int SuperLength = 0;
    std::uint32_t RandomGenerator = 0; // 0: draws aren't random
    BitSet32 PlayableInput;            // codes that could be played if the battler were free, for the hand's looks
    BitSet32 ValidInput;               // codes that the coming tick accepts
};

// How far the running super has got in its source's queue.
struct SuperExecution
{
    int NextMainActionIndex = 0;
    int NextPreActionIndex = 0; // cards can join while this is below SuperLength
};

struct InputState
{
    ZUB::SuperExecution SuperExecution;
    std::array<BattlerInputState, 2> Battlers;
};

} // namespace ZUB
