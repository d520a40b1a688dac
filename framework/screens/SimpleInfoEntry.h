#pragma once

#include <string>

namespace ZUB
{

enum class UpgradeType
{
    None,
    Linear,
    Exponential,
};

// A line of a card's or player's info whose value grows with the level.
struct SimpleInfoEntry
{
    std::string name; // a key in the localization table "Core"
    ZUB::UpgradeType upgradeType;
    int baseValue;
};

} // namespace ZUB
