#pragma once

#include <cstdint>

namespace ZUB
{

// How hard a blow looks and sounds.
enum class BlowWeight : std::uint8_t
{
    Light,
    Solid,
    Heavy
};

} // namespace ZUB
