#include "views/content/InfoEntry.h"

#include "platform/base/Text.h"
#include "simulation/LevelScaling.h"

#include <cmath>

namespace ZUB
{

InfoEntry::InfoEntry(const SimpleInfoEntry& entry)
    : name(entry.name), upgradeType(entry.upgradeType), baseValue(entry.baseValue)
{}

std::string InfoEntry::CalculateValueString(int level) const
{
    switch (upgradeType)
    {
    case ZUB::UpgradeType::None:
        return constantValue;
    case ZUB::UpgradeType::Linear:
        return Platform::ToText(level + baseValue);
    case ZUB::UpgradeType::Exponential:
        return Platform::ToText(LevelScaling::Calculate(baseValue, level));
    }
    throw std::out_of_range("UpgradeType");
}

std::optional<std::string> InfoEntry::CalculateUpgradeString(int level) const
{
    switch (upgradeType)
    {
    case ZUB::UpgradeType::None:
        return {};
    case ZUB::UpgradeType::Linear:
        return "1";
    case ZUB::UpgradeType::Exponential:
        return Platform::ToText(LevelScaling::CalculateUpgrade(baseValue, level));
    }
    throw std::out_of_range("UpgradeType");
}

std::string InfoEntry::CalculateInterpolatedValueString(int startLevel, int finalLevel, float progress) const
{
    const auto between = [progress](int start, int final) {
        const float value = static_cast<float>(final - start) * progress + static_cast<float>(start);
        return static_cast<int>(std::floor(value));
    };
    switch (upgradeType)
    {
    case ZUB::UpgradeType::None:
        return constantValue;
    case ZUB::UpgradeType::Linear:
        return Platform::ToText(baseValue + between(startLevel, finalLevel));
    case ZUB::UpgradeType::Exponential:
        return Platform::ToText(
            between(LevelScaling::Calculate(baseValue, startLevel), LevelScaling::Calculate(baseValue, finalLevel)));
    }
    throw std::out_of_range("UpgradeType");
}

} // namespace ZUB
