#pragma once

#include <array>
#include <iosfwd>
#include <string>

struct Arguments;

// Plays the battle that was asked for and tells it. Throws UsageError for what doesn't exist or can't be written.
void PlayBattle(const Arguments& arguments, const std::array<std::string, 2>& names, std::ostream& out);
