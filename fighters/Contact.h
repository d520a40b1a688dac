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

// Adds inverse kinematics to a state's recipe (PoseBuilderData.h), so that the limb always reaches the victim.
void AimLimb(nlohmann::ordered_json& fighter, const Limb& limb, const Timing& timing);
// Makes the fighter lunge less if the victim is near.
void KeepRoom(nlohmann::ordered_json& fighter, const Moment& blow, const Timing& timing, bool hasBlade);

} // namespace Art
