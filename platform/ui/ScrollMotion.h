#pragma once

namespace Platform
{

// How a list moves along an axis when no finger holds it. The position is how far it is scrolled, in units, from 0 to
// the end; the velocity is in units a second. Whatever the frame rate, the movement is the same.
struct ScrollMotion
{
    float position = 0;
    float velocity = 0;

    // Glides on, ever slower. Beyond its ends it is caught softly and drawn back.
    void Advance(float seconds, float end);
};

// Beyond its ends a list follows the finger less and less: from where the finger would have it to where it is, and
// back. The size is what is seen of it at a time.
float Stretched(float position, float end, float size);
float Unstretched(float position, float end, float size);

} // namespace Platform
