#pragma once

#include <array>
#include <iosfwd>
#include <string>

struct Arguments;

// Plays the battle that the arguments describe, and prints its story. Throws UsageError if the arguments name something
// that doesn't exist, or a file that can't be written.
void PlayBattle(const Arguments& arguments, const std::array<std::string, 2>& names, std::ostream& out);
