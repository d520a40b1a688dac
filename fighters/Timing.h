#pragma once

#include "platform/scene/Turning.h"

#include <string>
#include <utility>
#include <vector>

namespace Art
{

// The ticks at which a battle state's hits happen. Read from the state's JSON, so that clips match the balancing.
struct Timing
{
    std::string id;
    std::string kind; // the state's class in the JSON
    int duration = 60;
    int superTime = 0;     // ticks for which a super freezes the fight
    int blow = 0;          // tick of the main hit or shot; 0 for none
    float reach = 0;       // how far ahead the main hit lands, in metres; 0 if the battle moves the opponent into place
    std::vector<int> taps; // ticks of the smaller hits before the main one
    // Root motion: keyframes with a tick and the fighter's offset from where the state began. z is ahead.
    std::vector<std::pair<int, Platform::Vector3>> way;

    // A clip's last tick. An attacker needs time to recover, even if the battle's state ends earlier.
    int End() const;
    // The tick at which a shot has to leave the fighter to hit at tick `hit`: a little earlier in a super's cinematic.
    int ReleaseTick(int hit) const;
    Platform::Vector3 PlaceAt(float tick) const;
};

// Reads the timings of all states in a folder of battle content. Throws for a record that can't be read.
std::vector<Timing> ReadTimings(const std::string& folder);

} // namespace Art
