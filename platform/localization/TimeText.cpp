#include "platform/localization/TimeText.h"

#include "platform/base/Text.h"

namespace Platform
{
namespace
{

struct Part
{
    char letter;
    long long value;
};

template <std::size_t Count>
std::string Fill(std::string_view pattern, const Part (&parts)[Count])
{
    std::string text;
    for (std::size_t i = 0; i < pattern.size();)
    {
        const char letter = pattern[i];
        const std::size_t digits = std::min(pattern.find_first_not_of(letter, i), pattern.size()) - i;
        const Part* part = nullptr;
        for (const Part& candidate : parts)
            if (candidate.letter == letter)
                part = &candidate;
        if (part)
        {
            const long long value = letter == 'y' && digits <= 2 ? part->value % 100 : part->value;
            text += Format("{0:D" + std::to_string(digits) + "}", value);
            i += digits;
            continue;
        }
        if (letter == '\\' && i + 1 < pattern.size())
            ++i;
        text += pattern[i++];
    }
    return text;
}

} // namespace

std::string ToText(TimeSpan span)
{
    const std::string text =
        FormatTime(span, std::chrono::abs(span) < std::chrono::days(1) ? "hh:mm:ss" : "d.hh:mm:ss");
    return span < TimeSpan::zero() ? "-" + text : text;
}

std::string FormatTime(TimeSpan span, std::string_view pattern)
{
    const long long seconds = std::chrono::duration_cast<std::chrono::seconds>(std::chrono::abs(span)).count();
    return Fill(
        pattern, {{'d', seconds / 86400}, {'h', seconds / 3600 % 24}, {'m', seconds / 60 % 60}, {'s', seconds % 60}});
}

std::string FormatDate(std::chrono::sys_days date, std::string_view pattern)
{
    const std::chrono::year_month_day day(date);
    return Fill(
        pattern,
        {{'d', static_cast<unsigned>(day.day())}, {'M', static_cast<unsigned>(day.month())}, {'y', int{day.year()}}});
}

} // namespace Platform
