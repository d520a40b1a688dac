#pragma once

#include "simulation/BattlerData.h"
#include "simulation/BattlerInputState.h"

namespace ZUB
{

// The card at a position of BattlerInputState::cards. For an invalid position, it is an empty card.
inline CardInstanceData GetCardInstance(const BattlerData& battler, const BattlerInputState& input, int position)
{
    if (position < 0 || position >= input.cards.length || input.cards[position] >= battler.deck.size())
        return {};
    return battler.deck[input.cards[position]];
}

// Moves cards between hand, draw pile, discard pile and super queue. When nothing is left to draw, a played card stays
// in the hand.
struct CardHand
{
    static void Deal(BattlerInputState& input, const BattlerData& battler, bool isFixedOrder);

    static void Discard(BattlerInputState& input, int slot);
    static bool Enqueue(BattlerInputState& input, int slot); // false if the card stays in the hand
};

} // namespace ZUB
