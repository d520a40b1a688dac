#pragma once

#include "platform/scene/Geometry.h"

#include <span>
#include <string_view>
#include <vector>

namespace Art
{

// The weapon that a move needs, and the hand that holds it.
struct Armed
{
    std::string_view state; // a prefix of the states' names
    std::string_view weapon;
    std::string_view hand = "RightPalm";
    int trail = 3; // ticks before the blow at which the weapon's trail begins; 0 for none
};

const Armed* WeaponOf(std::string_view state); // null for bare hands

// A fighting style, identified by its stance.
struct Style
{
    std::string_view stance;
    std::string_view victory;
    std::string_view weapon; // held through the whole battle; empty for none
};

std::span<const Style> AllStyles();

// How far an object sticks out of the hand that holds it.
struct Held
{
    std::string_view palm;               // "LeftPalm" or "RightPalm"; empty for bare hands
    std::vector<Platform::Vector3> tips; // in the palm's space
    float width = 0;
};

Held HeldBy(std::string_view weapon);

} // namespace Art
