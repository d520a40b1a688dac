#pragma once

#include "platform/scene/Geometry.h"
#include "views/battle/arena/Inks.h"

#include <initializer_list>
#include <span>
#include <vector>

namespace ZUB
{

// A position around the centre of the arena, in polar coordinates. Shapes there face the centre.
struct Spot
{
    float degrees = 0;
    float distance = 0; // metres

    Spot Aside(float right) const;
    Spot Nearer(float way) const { return {degrees, distance - way}; }
    Platform::Vector3 At(float right, float up) const;
};

// Builds flat shapes, each in one ink (colour). They are visible from the centre of the arena, or from above.
class Scissors
{
public:
    struct Sheet // all shapes of one ink
    {
        Ink ink;
        std::vector<Platform::Vector3> corners;
        std::vector<std::uint32_t> triangles;
    };

    // Adds a triangle fan around the first corner, from which all others have to be visible.
    void Cut(Ink ink, std::span<const Platform::Vector3> corners);
    void Cut(Ink ink, std::initializer_list<Platform::Vector3> corners) { Cut(ink, std::span(corners)); }
    void Cut(Ink ink, const Spot& spot, std::initializer_list<Platform::Vector2> corners);
    void CutBox(Ink ink, const Spot& spot, Platform::Vector2 least, Platform::Vector2 most);

    std::span<const Sheet> Sheets() const { return _sheets; } // in the order in which their inks were first used

private:
    std::vector<Sheet> _sheets;
};

} // namespace ZUB
