#include "metagame/BackendTexts.h"

#include "platform/base/Text.h"
#include "platform/base/Trimmed.h"

namespace ZUB
{
namespace
{

using namespace std::chrono;

// Parses a date from left to right.
class DateReader
{
public:
    explicit DateReader(std::string_view text) : _rest(text) {}

    std::optional<DateTime> Read()
    {
        const auto day = ReadDay();
        if (!day || !day->ok() || day->year() < 1970y || day->year() > 2200y) // the range of system_clock
            return std::nullopt;

        nanoseconds time{};
        if ((Take('T') || Take(' ')) && !ReadTime(time))
            return std::nullopt;
        if (!ReadZone(time) || !_rest.empty())
            return std::nullopt;
        return time_point_cast<DateTime::duration>(sys_days(*day) + time);
    }

private:
    std::optional<year_month_day> ReadDay()
    {
        const auto first = Number(4);
        if (Take('/')) // month/day/year
        {
            const auto dayOfMonth = Number(2);
            return Take('/') && first <= 12 ? std::optional(year(Number(4)) / first / dayOfMonth) : std::nullopt;
        }
        if (!Take('-'))
            return std::nullopt;
        const auto month = Number(2);
        return Take('-') ? std::optional(year(first) / month / Number(2)) : std::nullopt;
    }

    bool ReadTime(nanoseconds& time)
    {
        int hour = Number(2);
        if (!Take(':'))
            return false;
        const int minute = Number(2);
        const int second = Take(':') ? Number(2) : 0;
        if (Take('.'))
            for (auto digit = 100ms / 1ns; !_rest.empty() && IsDigit(_rest.front()); digit /= 10)
                time += nanoseconds(digit * Number(1));

        const bool isMorning = Take(" AM");
        if (isMorning || Take(" PM"))
        {
            if (hour < 1 || hour > 12)
                return false;
            hour = hour % 12 + (isMorning ? 0 : 12);
        }
        time += hours(hour) + minutes(minute) + seconds(second);
        return hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    }

    bool ReadZone(nanoseconds& time)
    {
        const bool isEast = Take('+');
        if (!isEast && !Take('-'))
            return Take('Z') || _rest.empty();
        const int hour = Number(2);
        Take(':');
        const int minute = _rest.empty() ? 0 : Number(2);
        const auto ahead = hours(hour) + minutes(minute);
        time -= isEast ? ahead : -ahead;
        return hour >= 0 && hour <= 14 && minute >= 0 && minute < 60;
    }

    static bool IsDigit(char character) { return character >= '0' && character <= '9'; }

    bool Take(char character) { return Take(std::string_view(&character, 1)); }
    bool Take(std::string_view text)
    {
        const bool isNext = _rest.starts_with(text);
        _rest.remove_prefix(isNext ? text.size() : 0);
        return isNext;
    }

    // Returns -1, which is never valid in a date, if the next character isn't a digit.
    int Number(int mostDigits)
    {
        int number = -1;
        for (; mostDigits > 0 && !_rest.empty() && IsDigit(_rest.front()); --mostDigits)
        {
            number = std::max(number, 0) * 10 + (_rest.front() - '0');
            _rest.remove_prefix(1);
        }
        return number;
    }

    std::string_view _rest;
};

} // namespace

DateTime ReadDate(std::string_view text) { return DateReader(Platform::Trimmed(text)).Read().value_or(DateTime()); }

std::optional<int> TryReadNumber(std::string_view text)
{
    text = Platform::Trimmed(text);
    if (text.starts_with('+') && !text.starts_with("+-"))
        text.remove_prefix(1);
    return Platform::ParseInt(text);
}

} // namespace ZUB
