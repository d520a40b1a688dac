#pragma once

#include "fighters/Clips.h"

namespace Art
{

// Generates the recipes, by file name. They say what the battle's views show in each state: the clip, the limb that
// reaches the opponent, the weapon.
std::vector<std::pair<std::string, std::string>> MakeRecipes(
    const std::vector<Timing>& timings, const std::vector<NamedClip>& clips, const Platform::Skeleton& referenceBody);

} // namespace Art
