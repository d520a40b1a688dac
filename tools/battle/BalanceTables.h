#pragma once

#include <iosfwd>

struct Arguments;

// Tells how fair the content is for players of all strengths, as tables, and then what lies out of bounds.
void TellBalance(const Arguments& arguments, std::ostream& out);
