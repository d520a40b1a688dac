#pragma once

namespace Platform
{

struct Vector2
{
    float x = 0;
    float y = 0;

    friend bool operator==(const Vector2&, const Vector2&) = default;
};

} // namespace Platform
