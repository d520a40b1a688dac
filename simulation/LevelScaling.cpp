#include "simulation/LevelScaling.h"

#include "simulation/LevelPowers.h"

#include <bit>
#include <cmath>
#include <limits>

namespace ZUB
{
namespace
{

// Rounds half to even, whatever the thread's rounding mode is.
int RoundToEven(float value)
{
    constexpr float k_range = 0x1p31f;
    if (!(value >= -k_range && value < k_range))
        return std::numeric_limits<int>::min();

    const int whole = static_cast<int>(value);
    const float rest = std::abs(value - static_cast<float>(whole));
    const bool away = rest > 0.5f || (rest == 0.5f && whole % 2 != 0);
    return away ? whole + (value < 0 ? -1 : 1) : whole;
}

} // namespace

int LevelScaling::Calculate(int baseValue, int level)
{
    if (baseValue == 0 || level < k_lowestPoweredLevel)
        return 0;
    if (level > k_highestPoweredLevel)
        return std::numeric_limits<int>::min();
    const auto factor = std::bit_cast<float>(k_levelPowers[static_cast<std::size_t>(level - k_lowestPoweredLevel)]);
    return RoundToEven(static_cast<float>(baseValue) * factor);
}

int LevelScaling::CalculateUpgrade(int baseValue, int level)
{
    return Calculate(baseValue, level + 1) - Calculate(baseValue, level);
}

} // namespace ZUB
