#pragma once

#include "platform/base/Color.h"

#include <memory>

namespace Platform
{
class StageMesh;
}

namespace ZUB
{

// Lightmaps that brighten or darken an arena's floor, for TemplateLightmapData.
std::shared_ptr<const Platform::StageMesh> PoolsBelowLanterns();
std::shared_ptr<const Platform::StageMesh> ShadeOfTrees(); // repeats in the same squares as the ground's pattern
std::shared_ptr<const Platform::StageMesh> LightOfWindows();

} // namespace ZUB
