#pragma once

namespace ZUB
{

// A vector on the arena floor, in arena units.
struct Float2
{
    float x = 0;
    float y = 0;

    bool operator==(const Float2&) const = default;
};

} // namespace ZUB
