#pragma once

#include "framework/screens/SimpleInfoEntry.h"

#include <optional>
#include <string>
#include <vector>

namespace ZUB
{

// A line of a card's information: a constant text, or a number that grows with the card's level.
struct InfoEntry
{
    InfoEntry() = default;
    explicit InfoEntry(const SimpleInfoEntry& entry);
    InfoEntry(std::string entryName, std::string value) : name(std::move(entryName)), constantValue(std::move(value)) {}

    std::string name; // a key in the string table "Core"
    ZUB::UpgradeType upgradeType = ZUB::UpgradeType::None;
    std::string constantValue;
    int baseValue = 0;

    bool IsConstant() const { return upgradeType == ZUB::UpgradeType::None; }

    std::string CalculateValueString(int level) const;
    // What the next level adds; nullopt for a constant.
    std::optional<std::string> CalculateUpgradeString(int level) const;
    // Interpolates between the values of two levels; `progress` is 0 to 1.
    std::string CalculateInterpolatedValueString(int startLevel, int finalLevel, float progress) const;
};

} // namespace ZUB
