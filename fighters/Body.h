#pragma once

#include "fighters/Sculptor.h"

namespace Art
{

// The parts that bodies have in common, as solids around the joints of their build. Limbs are those of the right side.

Solid Torso(const Sculptor& body);
Solid UpperArm(const Sculptor& body);
Solid Forearm(const Sculptor& body);
Solid Head(const Sculptor& body);
// A trouser leg with these radii at the knee and at the hem. Both grow with the build's limbs.
Solid Leg(const Sculptor& body, float knee, float hem);

// Draws lines around the muscles of a bare upper body.
void DrawMuscles(Sculptor& body, const Solid& skin);
// A hand with fingers that can close, and a forearm's end to hide the seam.
void AddHands(Sculptor& body, std::uint8_t palm, std::uint8_t fingers);
void AddBareFeet(Sculptor& body, std::uint8_t skin);
void AddShoes(Sculptor& body, std::uint8_t upper, std::uint8_t sole);

} // namespace Art
