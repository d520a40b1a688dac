#pragma once

#include <array>
#include <iosfwd>
#include <string>

struct Arguments;

// Plays an online battle against anybody else who is looking for one, and prints its story. Throws a std::runtime_error
// with one line of text if there is no opponent or the connection is lost.
void PlayOnline(const Arguments& arguments, const std::array<std::string, 2>& names, std::ostream& out);
