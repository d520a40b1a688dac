#pragma once

#include <cstddef>
#include <string_view>

namespace Platform
{

// Whether lists and objects lie in each other deeper than any record does. The JSON library copies and writes them by
// recursion, and the stack is finite: ask before it reads what comes from outside.
bool IsNestedTooDeeply(std::string_view json);

// How many elements its lists and objects have, or a few more. Two bytes of text can become one, which takes a hundred.
std::size_t CountElements(std::string_view json);

} // namespace Platform
