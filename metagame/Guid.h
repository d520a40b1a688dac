#pragma once

#include <string>

namespace ZUB
{

// A random UUID, such as "0f8fad5b-d9cb-469f-a165-70867728950e".
std::string NewGuid();

} // namespace ZUB
