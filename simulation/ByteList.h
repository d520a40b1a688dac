#pragma once

#include <array>
#include <cstdint>
#include <stdexcept>

namespace ZUB
{

// A list of bytes with a fixed capacity and no heap memory, so that the state that holds it is trivially copyable.
struct ByteList
{
    static constexpr int Capacity = 30;

    std::uint16_t length = 0;
    std::array<std::uint8_t, Capacity> items{};

    std::uint8_t operator[](int index) const { return items[index]; }
    std::uint8_t& operator[](int index) { return items[index]; }

    void Add(int value)
    {
        if (length >= Capacity)
            throw std::length_error("A byte list holds at most 30 entries.");
        items[length++] = static_cast<std::uint8_t>(value);
    }
};

} // namespace ZUB
