#pragma once

#include "platform/base/Curve.h"
#include "platform/effects/ColorRamp.h"
#include "platform/scene/Geometry.h"

#include <string>
#include <vector>

namespace Platform
{

// Each particle gets a number between the two.
struct Range
{
    float least = 0;
    float most = 0;

    float At(float share) const { return least + (most - least) * share; }
};

// How particles are born, fly and fade. Times are seconds, angles degrees, and lengths are units of the space that they
// fly in: metres on the stage, pixels of the design in the interface.
struct ParticleRecipe
{
    // Birth. Bursts come first; then rate particles a second, as long as the duration. A looping one begins anew.
    struct Burst
    {
        float time = 0;
        int count = 0;
    };
    std::vector<Burst> bursts;
    float rate = 0;
    float duration = 1;
    bool isLooping = false;
    int most = 200; // at once

    // They start on a ball's surface of this radius, or in it, and fly away from its middle: into a cone around the
    // emitter's forward axis. 180 is everywhere. A flat one starts on a circle and flies across the forward axis, in a
    // fan around the up axis: as in the interface.
    bool isFlat = false;
    float radius = 0;
    bool fillsBall = false;
    float cone = 180;

    // Flight
    Range speed{1, 1};
    Vector3 acceleration; // in the world
    float drag = 0;       // the share of the speed that is lost in a second, at first
    bool followsEmitter = false;

    // Looks
    Range lifetime{0.5F, 0.5F};
    Range size{0.1F, 0.1F};
    Curve sizeOverLife = 1;
    Range angle;         // in the picture's plane
    Range spin;          // a second
    ColorRamp color;     // over its life
    float stretch = 0;   // seconds of its flight that it is drawn out over, along its way
    std::string picture; // what each one looks like: a name that whoever draws them knows
};

void Read(JsonReader& json, Range& range); // a number, or [least, most]
void Read(JsonReader& json, ParticleRecipe& recipe);

} // namespace Platform
