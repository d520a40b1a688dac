#pragma once

namespace Platform
{

// Inertial scrolling along an axis, independent of the frame rate. The position is how far a list is scrolled, in
// units, from 0 to the end; the velocity is in units per second.
struct ScrollMotion
{
    float position = 0;
    float velocity = 0;

    // Friction slows the list down. Beyond its ends, a damped spring pulls it back.
    void Advance(float seconds, float end);
};

// Overscroll resistance: beyond its ends, a list follows the finger less and less. WithResistance turns the position
// that the finger asks for into the one that is shown, WithoutResistance does the reverse. The size is the visible
// length.
float WithResistance(float position, float end, float size);
float WithoutResistance(float position, float end, float size);

} // namespace Platform
