#include "simulation/CardHand.h"

#include "simulation/BattleConstants.h"

#include <algorithm>
#include <utility>

namespace ZUB
{
namespace
{

constexpr int k_hand = BattleConstants::HandSize;

std::uint32_t Xorshift(std::uint32_t x)
{
    x ^= x << 13;
    x ^= x >> 17;
    x ^= x << 5;
    return x;
}

// Returns a random index below `count`, and advances the generator.
int TakeRandom(std::uint32_t& generator, int count)
{
    const auto index = static_cast<int>(std::uint64_t{generator} * static_cast<std::uint64_t>(count) >> 32);
    generator = Xorshift(generator);
    return index;
}

// Draws a card into the hand slot. Returns the list position that becomes free, or -1 if no card is left to draw.
int Draw(BattlerInputState& input, int slot)
{
    if (input.deckSize == 0)
        input.deckSize = std::max(0, input.cards.length - input.superLength - k_hand);
    if (input.deckSize == 0)
        return -1;

    const int drawn =
        input.randomGenerator != 0 ? TakeRandom(input.randomGenerator, input.deckSize) : input.deckSize - 1;
    const int last = k_hand + --input.deckSize;
    input.cards[slot] = input.cards[k_hand + drawn];
    input.cards[k_hand + drawn] = input.cards[last];
    return last;
}

} // namespace

void CardHand::Deal(BattlerInputState& input, const BattlerData& battler, bool isFixedOrder)
{
    const int count = static_cast<int>(battler.deck.size());
    for (int i = 0; i < count; ++i)
        input.cards.Add(i);
    if (isFixedOrder || battler.randomSeed == 0)
        return;

    input.randomGenerator = Xorshift(battler.randomSeed);
    for (int slot = 0; slot < std::min(k_hand, count); ++slot)
        std::swap(input.cards[slot], input.cards[slot + TakeRandom(input.randomGenerator, count - slot)]);
}

void CardHand::Discard(BattlerInputState& input, int slot)
{
    const std::uint8_t played = input.cards[slot];
    if (const int freed = Draw(input, slot); freed >= 0)
        input.cards[freed] = played;
}

bool CardHand::Enqueue(BattlerInputState& input, int slot)
{
    const std::uint8_t played = input.cards[slot];
    const int freed = Draw(input, slot);
    if (freed < 0)
        return false;
    ++input.superLength;
    std::uint8_t& newest = input.cards[input.cards.length - input.superLength];
    input.cards[freed] = newest; // `freed` may be the newest card's position, so `played` is written last
    newest = played;
    return true;
}

} // namespace ZUB
