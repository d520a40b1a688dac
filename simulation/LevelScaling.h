#pragma once

namespace ZUB
{

// A value grows by a tenth with each level.
struct LevelScaling
{
    static int Calculate(int baseValue, int level);
    static int CalculateUpgrade(int baseValue, int level); // what the next level adds
};

} // namespace ZUB
