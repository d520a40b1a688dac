#pragma once

namespace ZUB
{

// Health and damage grow by 10% with each level.
struct LevelScaling
{
    static int Calculate(int baseValue, int level);
    static int CalculateUpgrade(int baseValue, int level); // what the next level adds
};

} // namespace ZUB
