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
    ByteList inputBuffer;    // the code of tick t is entry t % 10
    BitSet32 inputUsed;      // likewise
    int chosenInputTick = 0; // -1: none
    int comboStep = 0;
    ByteList cards;
    int deckSize = 0; // of the draw pile; at 0 it is refilled before the next draw
    int superLength = 0;
    std::uint32_t randomGenerator = 0; // 0: draws aren't random
    BitSet32 playableInput;            // codes that could be played if the battler were free, for the hand's looks
    BitSet32 validInput;               // codes that the coming tick accepts
};

// How far the running super has got in its source's queue.
struct SuperExecution
{
    int nextMainActionIndex = 0;
    int nextPreActionIndex = 0; // cards can join while this is below SuperLength
};

struct InputState
{
    ZUB::SuperExecution superExecution;
    std::array<BattlerInputState, 2> battlers;
};

} // namespace ZUB
