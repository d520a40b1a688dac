#pragma once

#include <chrono>
#include <optional>
#include <string_view>

// Parsers for the dates and numbers that the backend stores as strings.
namespace ZUB
{

// Always UTC. DateTime(), the epoch, stands for "never" and for malformed dates.
using DateTime = std::chrono::system_clock::time_point;

// "12/25/2026 10:00:00 AM" or "2026-12-25T10:00:00Z". A text that names no zone is UTC.
DateTime ReadDate(std::string_view text);

// nullopt unless the whole text is a number, apart from surrounding blanks.
std::optional<int> TryReadNumber(std::string_view text);
inline int ReadNumber(std::string_view text) { return TryReadNumber(text).value_or(0); }

} // namespace ZUB
