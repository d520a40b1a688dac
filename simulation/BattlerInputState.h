#pragma once

#include "simulation/BitSet32.h"
#include "simulation/ByteList.h"

#include <array>
#include <cstdint>

namespace ZUB
{

// A player's buffered inputs and cards.
//
// Cards are indexes into BattlerData::deck, in this order: 4 hand slots, the draw pile, the discard pile, and the queue
// of the running super in reverse, so that its first card is the last entry.
struct BattlerInputState
{
    ByteList inputBuffer;    // the code of tick t is entry t % 10
    BitSet32 inputUsed;      // bit t % 10: whether the input of tick t is used up
    int chosenInputTick = 0; // tick of the buffered press to carry out; -1 for none
    int comboStep = 0;
    ByteList cards;
    int deckSize = 0; // cards in the draw pile; at 0 the discard pile becomes the draw pile before the next draw
    int superLength = 0;
    std::uint32_t randomGenerator = 0; // 0: draws aren't random
    BitSet32 playableInput;            // codes that the hand shows as playable, even while the battler can't act
    BitSet32 validInput;               // codes that the coming tick accepts
};

// The progress of the running super's cinematic through the attacker's card queue.
struct SuperExecution
{
    int nextMainActionIndex = 0;
    int nextPreActionIndex = 0; // cards can still join the super while this is below superLength
};

struct InputState
{
    ZUB::SuperExecution superExecution;
    std::array<BattlerInputState, 2> battlers;
};

} // namespace ZUB
