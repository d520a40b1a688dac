#pragma once

#include <string_view>

namespace Platform
{

// Whether lists and objects lie in each other deeper than any record does. The JSON library copies and writes them by
// recursion, and the stack is finite: ask before it reads what comes from outside.
bool IsNestedTooDeeply(std::string_view json);

} // namespace Platform
