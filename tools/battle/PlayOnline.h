#pragma once

#include <array>
#include <iosfwd>
#include <string>

struct Arguments;

// Fights at a server against whoever else is looking for a fight, and tells it. Throws a std::runtime_error, in one
// line, when there is no opponent or the server is lost.
void PlayOnline(const Arguments& arguments, const std::array<std::string, 2>& names, std::ostream& out);
