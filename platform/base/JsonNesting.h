#pragma once

#include <cstddef>
#include <string_view>

namespace Platform
{

// Whether the JSON is nested deeper than any valid record. Check untrusted input before parsing it, because the JSON
// library copies and writes values recursively and could overflow the stack.
bool IsNestedTooDeeply(std::string_view json);

// An upper bound for the number of elements in all lists and objects of the JSON. Limits the memory that parsing takes:
// two bytes of text can become an element of a hundred bytes.
std::size_t CountElements(std::string_view json);

} // namespace Platform
