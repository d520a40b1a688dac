#pragma once

#include <cstdint>
#include <utility>

namespace ZUB
{

// The input codes. Each player has one input per tick. A super's code stands for an ordered pair of hand slots.
enum class GameInputActions : std::uint8_t
{
    Idle = 0,
    Guard = 1,
    DodgeLeft = 2,
    DodgeRight = 3,
    Backdash = 4,
    HomingDash = 5,
    Normal = 6,
    Card0 = 7,
    Card1 = 8,
    Card2 = 9,
    Card3 = 10,
    Super01 = 11,
    Super02 = 12,
    Super03 = 13,
    Super10 = 14,
    Super12 = 15,
    Super13 = 16,
    Super20 = 17,
    Super21 = 18,
    Super23 = 19,
    Super30 = 20,
    Super31 = 21,
    Super32 = 22,
    Invalid = 255,
};

// Sets of inputs are bit masks with one bit for each code.
constexpr int k_basicActions = 127; // Idle to Normal

constexpr bool IsCard(GameInputActions code)
{
    return code >= GameInputActions::Card0 && code <= GameInputActions::Card3;
}
constexpr bool IsSuper(GameInputActions code)
{
    return code >= GameInputActions::Super01 && code <= GameInputActions::Super32;
}

// Of the buffered inputs, the one with the highest priority is carried out. Inputs of priority -1 never are.
constexpr int Priority(GameInputActions code)
{
    if (code == GameInputActions::Idle)
        return 0;
    if (code == GameInputActions::Guard)
        return 1;
    if (code <= GameInputActions::Normal)
        return 2;
    if (code <= GameInputActions::Card3)
        return 3;
    return code <= GameInputActions::Super32 ? 4 : -1;
}

// The hand slot of a card that is played alone.
constexpr int GetCardIndexFromInput(GameInputActions code)
{
    return static_cast<int>(code) - static_cast<int>(GameInputActions::Card0);
}

// The super of the cards in two hand slots, played in this order. Invalid if a slot doesn't exist or both are the same.
constexpr GameInputActions GetSuperInputFromCardIndexes(int first, int second)
{
    if (first < 0 || first > 3 || second < 0 || second > 3 || first == second)
        return GameInputActions::Invalid;
    const int pair = 3 * first + (second > first ? second - 1 : second);
    return static_cast<GameInputActions>(static_cast<int>(GameInputActions::Super01) + pair);
}

// The hand slots of a super's first and second card; (0, 1) for a code that isn't a super.
constexpr std::pair<int, int> GetCardIndexesFromSuperInput(GameInputActions code)
{
    if (!IsSuper(code))
        return {0, 1};
    const int pair = static_cast<int>(code) - static_cast<int>(GameInputActions::Super01);
    const int first = pair / 3;
    const int second = pair % 3;
    return {first, second >= first ? second + 1 : second};
}

} // namespace ZUB
