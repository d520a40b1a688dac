#pragma once

#include "platform/figure/Joint.h"
#include "platform/scene/Geometry.h"

#include <array>
#include <string>
#include <vector>

namespace ZUB
{
class BattlerEntityViewElement;
}

// Approximates a part of a body.
struct Capsule
{
    const char* name = "";
    Platform::Vector3 from;
    Platform::Vector3 to;
    float radius = 0;

    // How deep a point lies inside; negative outside.
    float DepthOf(Platform::Vector3 point) const;
};

// A fighter's body as it was drawn at one moment, in world space.
struct Body
{
    struct Weapon
    {
        std::string name;
        std::vector<Platform::Vector3> points; // spread over the whole weapon
    };

    static Body Of(ZUB::BattlerEntityViewElement& shown);

    Platform::Vector3 At(Platform::Joint joint) const { return joints[Index(joint)]; }

    Platform::Vector3 place; // the fighter's position in the simulation
    std::array<Platform::Vector3, Platform::k_jointCount> joints;
    std::array<Platform::Vector3, 2> soles; // the lowest point of each foot
    std::vector<Capsule> parts;             // head, trunk and thighs
    std::vector<Weapon> weapons;
};
