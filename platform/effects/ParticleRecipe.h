#pragma once

#include "platform/base/Curve.h"
#include "platform/effects/ColorRamp.h"
#include "platform/scene/Geometry.h"

#include <string>
#include <vector>

namespace Platform
{

// Each particle gets a random number from this range.
struct Range
{
    float least = 0;
    float most = 0;

    float At(float share) const { return least + (most - least) * share; }
};

// How particles are emitted, move and fade. Times are in seconds, angles in degrees, and lengths in units of their
// space: metres on the stage, design pixels in the interface.
struct ParticleRecipe
{
    // Emission: for the duration, `rate` particles per second, plus the bursts. A looping system then starts over.
    struct Burst
    {
        float time = 0;
        int count = 0;
    };
    std::vector<Burst> bursts;
    float rate = 0;
    float duration = 1;
    bool isLooping = false;
    int most = 200; // the limit of particles alive at the same time

    // Particles start on the surface of a sphere of this radius, or anywhere in it, and fly away from its centre,
    // within a cone around the emitter's forward axis. The cone is given by its half-angle: 180 is all directions. Flat
    // systems, for the interface, emit from a circle instead, in a fan around the up axis.
    bool isFlat = false;
    float radius = 0;
    bool fillsBall = false;
    float cone = 180;

    // Movement
    Range speed{1, 1};
    Vector3 acceleration; // in world space
    float drag = 0;       // per second: the speed falls to exp(-drag * age)
    bool followsEmitter = false;

    // Appearance
    Range lifetime{0.5F, 0.5F};
    Range size{0.1F, 0.1F};
    Curve sizeOverLife = 1;
    Range angle;         // rotation in the plane of the picture
    Range spin;          // degrees per second
    ColorRamp color;     // colour over the particle's life
    float stretch = 0;   // seconds; the particle is drawn longer by the distance that it flies in this time
    std::string picture; // name of the particles' shape, which the renderer looks up
};

void Read(JsonReader& json, Range& range); // a number, or [least, most]
void Read(JsonReader& json, ParticleRecipe& recipe);

} // namespace Platform
