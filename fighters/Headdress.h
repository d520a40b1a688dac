#pragma once

#include "fighters/Sculptor.h"

namespace Art
{

// Hair, beards and headgear, fitted to any build. Colours are numbers from Sculptor::Paint.

void AddEars(Sculptor& body, std::uint8_t skin);
// A band around the brow, knotted behind, with two ribbons that fly.
void AddHeadband(Sculptor& body, std::uint8_t color);
void AddWildHair(Sculptor& body, std::uint8_t color);
// Two knots of hair, each with its band.
void AddBuns(Sculptor& body, std::uint8_t hair, std::uint8_t band);
// A beard that stands off the chin, cut like a block.
Solid BlockBeard(const Sculptor& body);
// A cap with a stiff rim.
void AddCap(Sculptor& body, std::uint8_t color);
// A cloth over mouth and nose, which ends in a point.
void AddMask(Sculptor& body, std::uint8_t color);
// A hood that is pointed at the back, and dark inside.
void AddHood(Sculptor& body, std::uint8_t color, std::uint8_t dark);
// Hair with pointed strands over the brow, and a jagged ponytail.
void AddPonytail(Sculptor& body, std::uint8_t hair, std::uint8_t band);

} // namespace Art
