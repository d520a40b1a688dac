#pragma once

#include "platform/base/Color.h"

#include <memory>

namespace Platform
{
class StageMesh;
}

namespace ZUB
{

// Where the floor is brighter or darker than it is painted: light maps for an arena's TemplateLightmapData.
std::shared_ptr<const Platform::StageMesh> PoolsBelowLanterns();
std::shared_ptr<const Platform::StageMesh> ShadeOfTrees(); // repeats like the ground
std::shared_ptr<const Platform::StageMesh> LightOfWindows();

} // namespace ZUB
