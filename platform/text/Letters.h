#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

namespace Platform
{

// Where a text can be cut: before each of its letters as players see them, and at its end. Such a letter may be several
// characters, with accents or as an emoji: a flag, a family, a hand of a certain colour.
std::vector<std::size_t> LetterBounds(std::string_view text); // UTF-8, in bytes
std::vector<std::size_t> LetterBounds(std::u32string_view text);

} // namespace Platform
