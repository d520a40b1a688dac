#include "battle/runtime/AISettings.h"

#include "simulation/GameInputActions.h"

#include <algorithm>

namespace ZUB
{
namespace
{

constexpr int k_trophiesToUseSpecial = 300;
constexpr int k_trophiesToUseSuper = 600;
constexpr int k_defaultTicksPerInput = 20;
constexpr int k_trophiesDivisor = 500;

GameInputActions HighestInput(int trophies)
{
    if (trophies >= k_trophiesToUseSuper)
        return GameInputActions::Super32;
    return trophies >= k_trophiesToUseSpecial ? GameInputActions::Card3 : GameInputActions::Normal;
}

} // namespace

AIStrength AISettings::CreateMaxInputAndTicksPerInputFromTrophies(int trophies) const
{
    const int practice = std::max(trophies, 0) / k_trophiesDivisor + 1;
    return {static_cast<int>(HighestInput(trophies)), std::max(k_defaultTicksPerInput / practice, 1)};
}

AIStrength AISettings::CreateOverridableMaxInputAndTicksPerInputFromTrophies(int trophies) const
{
    if (overrideMaxInput <= -2 && overrideTicksPerInput < 0)
        return CreateMaxInputAndTicksPerInputFromTrophies(trophies);
    return {overrideMaxInput, overrideTicksPerInput};
}

} // namespace ZUB
