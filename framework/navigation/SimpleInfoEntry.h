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
    std::string Name; // a key of the table "Core"
    ZUB::UpgradeType UpgradeType;
    int BaseValue;
};

} // namespace ZUB
