#pragma once

#include "fighters/Moment.h"
#include "fighters/Timing.h"

#include <nlohmann/json_fwd.hpp>

namespace Art
{

// The hand or foot that is farthest ahead at the blow, unless knee or elbow are what strikes.
struct Limb
{
    const char* name = nullptr;
    Platform::Vector3 place;
};
Limb StrikingLimb(const Moment& blow);

// Has the fighter of a recipe reach with it for whoever is struck, wherever he stands.
void AimLimb(nlohmann::ordered_json& fighter, const Limb& limb, const Timing& timing);
// And lunge less towards whoever is near.
void KeepRoom(nlohmann::ordered_json& fighter, const Moment& blow, const Timing& timing, bool hasBlade);

} // namespace Art
