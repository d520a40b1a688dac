#pragma once

#include "fighters/Poses.h"

#include <string_view>
#include <vector>

namespace Art
{

// The easing on the way to a pose.
enum class Easing
{
    Even,   // ease in and out
    Strike, // ease in: accelerates, and stops dead
    Swing,  // like Strike, but for heavy and long weapons
    Arrive, // ease out
    Fly,    // linear, as bodies turn in the air
    Spring  // ease out, with an overshoot
};

struct Beat
{
    float tick = 0;
    Pose pose;
    Easing way = Easing::Even;
    bool skids = false; // on the way to this pose, the feet slide along the floor
};

struct Choreography
{
    std::vector<Beat> beats; // key poses, in the order of their ticks
    bool isLooping = false;

    // Appends a key pose at `tick`, or one tick after the last key pose if that is later.
    void Add(float tick, const Pose& pose, Easing way = Easing::Even, bool skids = false);
    void Add(float tick, std::string_view pose, Easing way = Easing::Even, bool skids = false);
    // Holds the last pose until `tick`. The body sinks a little meanwhile, so that it doesn't look frozen.
    void Hold(float tick, float depth = 1);
    // Charges up in the last pose until `tick`: the body coils ever tighter, shifts its weight, and trembles.
    void Gather(float tick);
    // Goes through these poses, separated by spaces. Then fills the time until `end` with Hold if it's short, and with
    // Gather if it's long.
    void WindUp(std::string_view poses, float end);
    float End() const { return beats.empty() ? 0 : beats.back().tick; }
};

// A loop of these poses.
Choreography Sway(std::initializer_list<std::pair<float, std::string_view>> beats);

// Lowers the hips, and turns the chest farther. Negative amounts do the opposite.
Pose Deeper(Pose pose, float amount = 1);
// The follow-through: the pose to which momentum carries a blow after it has landed.
Pose FollowThrough(Pose pose, float amount = 1);
Pose Moved(Pose pose, Vector3 way);
Pose Raised(const Pose& pose, float height);
// Rotates the pose around the vertical axis. Positive degrees turn to the fighter's right.
Pose Turned(Pose pose, float degrees);

} // namespace Art
