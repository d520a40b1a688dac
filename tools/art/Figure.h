#pragma once

#include "platform/base/Color.h"
#include "tools/art/Shape.h"

#include <array>

namespace Art
{

class Painting;

// Where a fighter's joints are, in heads from the hip: x to where they look, y upwards. The first arm and leg are the
// nearer ones.
struct Pose
{
    Vector2 chest;
    Vector2 head;
    std::array<Vector2, 2> elbows;
    std::array<Vector2, 2> hands;
    std::array<Vector2, 2> knees;
    std::array<Vector2, 2> feet;
    Vector2 wind = {-1, 0.2F}; // where the ribbon flies to
};

struct Outfit
{
    Platform::Color skin;
    Platform::Color skinShade;
    Platform::Color cloth;
    Platform::Color clothShade;
    Platform::Color ribbon; // around the head, and on the fists
    Platform::Color line;
};

// A head is that many pixels high. Facing is 1 to the right and -1 to the left.
void PrintFighter(
    Painting& painting, const Pose& pose, const Outfit& outfit, Vector2 hip, float head, float facing = 1);

} // namespace Art
