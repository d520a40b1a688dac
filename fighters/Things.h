#pragma once

#include "platform/figure/Gltf.h"

#include <string>
#include <utility>
#include <vector>

namespace Art
{

// Models of what fighters hold and throw, by file name. Weapons point along z, from where they are held. Shots fly
// along z.
std::vector<std::pair<std::string, Platform::GltfModel>> MakeThings();

} // namespace Art
