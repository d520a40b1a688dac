#pragma once

#include <string>

namespace ZUB
{

// The text before or after the last separator, or the whole text when there is none.
inline std::string GetBeforeSeparator(const std::string& name, char separator)
{
    return name.substr(0, name.rfind(separator));
}
inline std::string GetAfterSeparator(const std::string& name, char separator = '/')
{
    return name.substr(name.rfind(separator) + 1);
}

} // namespace ZUB
