#pragma once

#include "fighters/Poses.h"

#include <string_view>
#include <vector>

namespace Art
{

// How a fighter gets to its next pose.
enum class Way
{
    Even,   // slow, fast, slow
    Strike, // ever faster, and stops dead
    Swing,  // the same for what is heavy and long
    Arrive, // fast, then ever slower
    Fly,    // at one speed, as what turns in the air
    Spring  // beyond it and back
};

struct Beat
{
    float tick = 0;
    Pose pose;
    Way way = Way::Even;
    bool skids = false; // on the way here, the feet stay down and are dragged along
};

struct Choreography
{
    std::vector<Beat> beats; // in the order of their ticks
    bool isLooping = false;

    // Follows at that tick, or as soon as it can.
    void Add(float tick, const Pose& pose, Way way = Way::Even, bool skids = false);
    void Add(float tick, std::string_view pose, Way way = Way::Even, bool skids = false);
    // Held, but not dead: it sinks a little farther into itself.
    void Hold(float tick, float depth = 1);
    // Power gathers: the body coils ever tighter, its weight goes over, and it trembles.
    void Gather(float tick);
    // Through these poses, divided by spaces. If there is more time than they need, the last one is held, or gathers.
    void WindUp(std::string_view poses, float end);
    float End() const { return beats.empty() ? 0 : beats.back().tick; }
};

// Beats of a loop, or of a state, one after the other.
Choreography Sway(std::initializer_list<std::pair<float, std::string_view>> beats);

Pose Deeper(Pose pose, float amount = 1);
// Where its own weight carries a blow, once it has landed.
Pose Through(Pose pose, float amount = 1);
Pose Moved(Pose pose, Vector3 way);
Pose Raised(const Pose& pose, float height);
// Around the vertical, from above against the clock.
Pose Turned(Pose pose, float degrees);

} // namespace Art
