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

// An index below count.
int TakeRandom(std::uint32_t& generator, int count)
{
    const auto index = static_cast<int>(std::uint64_t{generator} * static_cast<std::uint64_t>(count) >> 32);
    generator = Xorshift(generator);
    return index;
}

// Fills the slot from the pile and returns the position that this frees, or -1 when there is nothing to draw.
int Draw(BattlerInputState& input, int slot)
{
    if (input.DeckSize == 0)
        input.DeckSize = std::max(0, input.Cards.Length - input.SuperLength - k_hand);
    if (input.DeckSize == 0)
        return -1;

    const int drawn =
        input.RandomGenerator != 0 ? TakeRandom(input.RandomGenerator, input.DeckSize) : input.DeckSize - 1;
    const int last = k_hand + --input.DeckSize;
    input.Cards[slot] = input.Cards[k_hand + drawn];
    input.Cards[k_hand + drawn] = input.Cards[last];
    return last;
}

} // namespace

void CardHand::Deal(BattlerInputState& input, const BattlerData& battler, bool isFixedOrder)
{
    const int count = static_cast<int>(battler.Deck.size());
    for (int i = 0; i < count; ++i)
        input.Cards.Add(i);
    if (isFixedOrder || battler.RandomSeed == 0)
        return;

    input.RandomGenerator = Xorshift(battler.RandomSeed);
    for (int slot = 0; slot < std::min(k_hand, count); ++slot)
        std::swap(input.Cards[slot], input.Cards[slot + TakeRandom(input.RandomGenerator, count - slot)]);
}

void CardHand::Discard(BattlerInputState& input, int slot)
{
    const std::uint8_t played = input.Cards[slot];
    if (const int freed = Draw(input, slot); freed >= 0)
        input.Cards[freed] = played;
}

bool CardHand::Enqueue(BattlerInputState& input, int slot)
{
    const std::uint8_t played = input.Cards[slot];
    const int freed = Draw(input, slot);
    if (freed < 0)
        return false;
    ++input.SuperLength;
    std::uint8_t& newest = input.Cards[input.Cards.Length - input.SuperLength];
    input.Cards[freed] = newest; // may be the same place
    newest = played;
    return true;
}

} // namespace ZUB
