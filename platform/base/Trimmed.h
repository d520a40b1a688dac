#pragma once

#include <string_view>

namespace Platform
{

// The text without leading and trailing whitespace.
constexpr std::string_view Trimmed(std::string_view text)
{
    constexpr std::string_view k_blanks = " \t\r\n\v\f";
    const std::size_t first = text.find_first_not_of(k_blanks);
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(k_blanks) + 1 - first);
}

} // namespace Platform
