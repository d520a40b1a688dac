#pragma once

#include "platform/figure/Gltf.h"

#include <string>
#include <utility>
#include <vector>

namespace Art
{

// The game's fighters, by file name. The first is the reference body, on which all clips are made.
std::vector<std::pair<std::string, Platform::GltfModel (*)()>> AllFighters();

} // namespace Art
