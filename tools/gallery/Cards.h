#pragma once

#include "platform/scene/Place.h"
#include "views/widgets/Plate.h"

#include <string_view>

namespace Gallery
{

// What a card could look like in a hand.
struct CardSample
{
    std::string_view picture; // in content/textures/cards
    std::string_view name;
    int cost;
    std::string_view from; // stances: an icon each
    std::string_view to;
};

inline constexpr CardSample k_cards[] = {
    {"AxeKick", "Axe Kick", 2, "Heron", "Anvil"},         {"EnergyBall", "Energy Ball", 2, "Lantern", "Lantern"},
    {"GroundPound", "Ground Pound", 4, "Anvil", "Anvil"}, {"DynamicEntry", "Dynamic Entry", 3, "Thorn", "Heron"},
    {"SpinKick", "Spin Kick", 2, "Heron", "Heron"},       {"UppercutSlash", "Uppercut Slash", 3, "Anvil", "Heron"},
    {"ChargeShot", "Charge Shot", 6, "Lantern", "Heron"}, {"JumpSlash", "Jump Slash", 2, "Thorn", "Lantern"},
};

// 300 x 420.
ZUB::Plate& AddCard(Platform::SceneObject& parent, const Platform::Place& place, const CardSample& card);

} // namespace Gallery
