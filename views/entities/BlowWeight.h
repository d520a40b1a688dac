#pragma once

#include <cstdint>

namespace ZUB
{

// How hard a blow is, as it is seen and heard.
enum class BlowWeight : std::uint8_t
{
    Light,
    Solid,
    Heavy
};

} // namespace ZUB
