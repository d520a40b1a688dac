#pragma once

#include <cstdint>

namespace ZUB
{

// A set of numbers from 0 to 31. Has() is false for all other numbers.
struct BitSet32
{
    std::uint32_t bits = 0;

    constexpr bool Has(int number) const { return number >= 0 && number < 32 && (bits >> number & 1) != 0; }
    constexpr void Add(int number)
    {
        if (number >= 0 && number < 32)
            bits |= 1u << number;
    }
    constexpr void Remove(int number)
    {
        if (number >= 0 && number < 32)
            bits &= ~(1u << number);
    }
    constexpr bool IsEmpty() const { return bits == 0; }

    bool operator==(const BitSet32&) const = default;
};

} // namespace ZUB
