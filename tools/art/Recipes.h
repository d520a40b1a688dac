#pragma once

#include <string>
#include <utility>
#include <vector>

namespace Art
{

struct Sound;

// By the names of their files.
std::vector<std::pair<std::string, Sound>> AllSounds();

} // namespace Art
