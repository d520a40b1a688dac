#pragma once

#include "tools/art/Painting.h"

// Backgrounds, cracks and light for the fighters on cards. Positions are pixels of the small picture, y upwards;
// degrees go anticlockwise.
namespace CardShapes
{

using Art::Shape;
using Platform::Vector2;

float DegreesOf(Vector2 way);
Vector2 Towards(float degrees);

Shape Star(Vector2 centre, float radius, int points);
Shape Slice(Vector2 centre, float radius, float from, float to); // a sector of a disc
Shape Halftone(float middle, float reach);                       // dots that grow downwards
Shape Glow(Vector2 centre, float reach);                         // dots that grow towards the centre
Shape Streaks(float spacing, float share);                       // horizontal lines that begin in a point
Shape Rings(Vector2 centre, float spacing, float share);
Shape Whirl(Vector2 centre, float arms, float share);
Shape Chevrons(Vector2 tip, float spacing, float share); // arrowheads to the right, one behind the other
// The trail of a blade that swings around a point. It widens from nothing to the blade's width.
Shape Swing(Vector2 centre, float radius, float width, float from, float to);
// Widens from a point, in the direction `towards`.
Shape Cone(Vector2 from, float towards, float degrees);

// A star with an outline, and light inside.
void PrintBlow(Art::Painting& painting, Vector2 centre, float radius, int points, const Platform::Color& rim);
// A beam of light between two points, with a radius at each end.
void PrintBeam(Art::Painting& painting, Vector2 from, float fromRadius, Vector2 to, float toRadius);
void PrintDust(Art::Painting& painting, float floor, const Platform::Color& shade);
// The floor up to the height `floor`, with cracks around the place `blow`.
void PrintCracks(Art::Painting& painting, Vector2 blow, float floor, const Platform::Color& color);
void PrintStone(Art::Painting& painting, Vector2 at, float size, float degrees);

} // namespace CardShapes
