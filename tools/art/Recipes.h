#pragma once

#include <string>
#include <utility>
#include <vector>

namespace Art
{

class Painting;
struct Sound;

// All sounds, by file name.
std::vector<std::pair<std::string, Sound>> AllSounds();
std::vector<std::pair<std::string, Sound>> FightSounds();
std::vector<std::pair<std::string, Sound>> CrowdSounds();
std::vector<std::pair<std::string, Sound>> Music();
std::vector<std::pair<std::string, Painting>> AllIcons();
std::vector<std::pair<std::string, Painting>> AllGoods();
std::vector<std::pair<std::string, Painting>> AllWardrobeIcons();

} // namespace Art
