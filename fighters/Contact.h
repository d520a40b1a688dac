#pragma once

#include "fighters/Moment.h"
#include "fighters/Timing.h"

#include <nlohmann/json_fwd.hpp>

namespace Art
{

// The hand or foot that is farthest ahead at the blow; none if a knee or an elbow strikes.
struct Limb
{
    const char* name = nullptr;
    Platform::Vector3 place;
};
Limb StrikingLimb(const Moment& blow);

// Adds IK to a recipe's fighter, so that the limb reaches the victim wherever he stands.
void AimLimb(nlohmann::ordered_json& fighter, const Limb& limb, const Timing& timing);
// Has the fighter lunge less if the victim is near.
void KeepRoom(nlohmann::ordered_json& fighter, const Moment& blow, const Timing& timing, bool hasBlade);

} // namespace Art
