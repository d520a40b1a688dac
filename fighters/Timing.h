#pragma once

#include "platform/scene/Turning.h"

#include <string>
#include <utility>
#include <vector>

namespace Art
{

// When things happen in a state of the battle, in ticks. Read from its record, so that clips follow the balancing.
struct Timing
{
    std::string id;
    std::string kind; // the record's class
    int duration = 60;
    int superTime = 0;     // how long a super freezes the fight
    int blow = 0;          // the main hit or shot; 0 for none
    float reach = 0;       // how far ahead the main hit lands, in metres; 0 where the battle places the opponent
    std::vector<int> taps; // the smaller hits before the main one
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
