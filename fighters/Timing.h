#pragma once

#include "platform/scene/Turning.h"

#include <string>
#include <utility>
#include <vector>

namespace Art
{

// When things happen in a state of the battle, in ticks. Read from its record, so that balancing moves the clip along.
struct Timing
{
    std::string id;
    std::string kind; // the record's class
    int duration = 60;
    int superTime = 0;     // for which a super stops the fight
    int blow = 0;          // the main hit or shot; 0 for none
    float reach = 0;       // how far ahead the main hit lands, in metres; 0 where the battle places the other one
    std::vector<int> taps; // smaller hits before it
    // Where the battle has carried the fighter by a tick, as seen from where the state began: z is ahead.
    std::vector<std::pair<int, Platform::Vector3>> way;

    // A clip's last tick: whoever strikes needs time to come back, even where the battle lets go of him earlier.
    int End() const;
    // When what hits at a tick leaves the fighter: in a super's cinematic, it has to fly there first.
    int LeavingTick(int hit) const;
    Platform::Vector3 PlaceAt(float tick) const;
};

// Of all states in a folder of battle content. Throws for a record that can't be read.
std::vector<Timing> ReadTimings(const std::string& folder);

} // namespace Art
