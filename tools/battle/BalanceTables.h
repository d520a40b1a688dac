#pragma once

#include <iosfwd>

struct Arguments;

// Prints tables of win rates for players of all strengths, and counts the figures that are out of bounds.
void PrintBalance(const Arguments& arguments, std::ostream& out);
