#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

namespace Platform
{

// Where a text can be cut: the boundaries of its grapheme clusters, and its end. A cluster is what players see as one
// letter, and may be several characters, such as a letter with accents, a flag, or a hand of a certain colour.
std::vector<std::size_t> GraphemeBounds(std::string_view text); // `text` is UTF-8; the bounds are byte offsets
std::vector<std::size_t> GraphemeBounds(std::u32string_view text);

} // namespace Platform
