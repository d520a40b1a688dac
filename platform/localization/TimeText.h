#pragma once

#include <chrono>
#include <string>
#include <string_view>

namespace Platform
{

using TimeSpan = std::chrono::system_clock::duration;

// "02:03:04" or, if there are days, "1.02:03:04".
std::string ToText(TimeSpan span);

// In a pattern, h is the hours and hh the hours with two digits; d, m and s are the days, minutes and seconds, without
// the larger units: of 25 hours, h is 1. A backslash escapes the next character: "hh\:mm\:ss".
std::string FormatTime(TimeSpan span, std::string_view pattern);

// In this pattern, d is the day, M the month, yy and yyyy the year: "dd.MM.yyyy".
std::string FormatDate(std::chrono::sys_days date, std::string_view pattern);

} // namespace Platform
