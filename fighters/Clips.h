#pragma once

#include "platform/figure/FigureClip.h"

#include <memory>
#include <string>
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
};

// Of all states in a folder of battle content. Throws for a record that can't be read.
std::vector<Timing> ReadTimings(const std::string& folder);

struct NamedClip
{
    std::string name; // the state's, or the menu's for its pose
    std::shared_ptr<const Platform::FigureClip> clip;
    bool isLooping = false;
    bool isVariant = false; // shown by another's recipe, after light or heavy blows or those from afar
};

// A clip for each state, made on the usual body. Throws std::runtime_error, naming a state that has none.
std::vector<NamedClip> MakeClips(const std::vector<Timing>& timings, const Platform::Skeleton& usualBody);

} // namespace Art
