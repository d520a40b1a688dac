#pragma once

#include "platform/figure/Gltf.h"

#include <string>
#include <utility>
#include <vector>

namespace Art
{

// What fighters hold and throw, by the names of their files. Weapons lie along z, from where they are held; shots fly
// along z.
std::vector<std::pair<std::string, Platform::GltfModel>> MakeThings();

} // namespace Art
