#include "platform/base/Text.h"

#include <charconv>
#include <cmath>

namespace Platform
{
namespace
{

template <typename Number, typename... Form>
std::string NumberText(Number value, Form... form)
{
    char text[400]; // the largest double has 309 digits
    return {text, std::to_chars(text, text + sizeof text, value, form...).ptr};
}

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

std::string ZeroPadded(std::string number, std::string_view digits)
{
    std::size_t count = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), count);
    count = std::min<std::size_t>(count, 99);
    std::size_t sign = number.starts_with('-');
    if (number.size() - sign < count)
        number.insert(sign, count - (number.size() - sign), '0');
    return number;
}

// The number with fixed decimals, such as "0" or "0.00". Halves are rounded away from zero.
std::string WithDecimals(double value, int decimals)
{
    double scale = std::pow(10.0, decimals);
    double rounded = std::round(value * scale) / scale;
    return NumberText(std::isfinite(rounded) ? rounded + 0.0 : value, std::chars_format::fixed, decimals);
}

} // namespace

std::string ToText(double value) { return NumberText(value); }
std::string ToText(float value) { return NumberText(value); }

std::optional<int> ParseInt(std::string_view text)
{
    int number = 0;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

namespace Detail
{

std::string FormatArgument::ToText(std::string_view specifier) const
{
    return std::visit(
        [&]<typename T>(T value) -> std::string {
            if constexpr (std::same_as<T, std::string_view>)
                return std::string(value);
            else if (std::integral<T> && specifier.starts_with('D'))
                return ZeroPadded(NumberText(value), specifier.substr(1));
            else if (specifier.starts_with('0'))
                return WithDecimals(
                    static_cast<double>(value), std::clamp(static_cast<int>(specifier.size()) - 2, 0, 50));
            else
                return NumberText(value);
        },
        _value);
}

std::string FormatText(std::string_view pattern, std::initializer_list<FormatArgument> arguments)
{
    std::string text;
    for (std::size_t i = 0; i < pattern.size(); i++)
    {
        char c = pattern[i];
        if ((c == '{' || c == '}') && pattern.substr(i + 1).starts_with(c))
        {
            text += c;
            i++;
            continue;
        }
        std::size_t end = c == '{' ? pattern.find('}', i) : std::string_view::npos;
        if (end != std::string_view::npos && IsDigit(pattern[i + 1]))
        {
            auto placeholder = pattern.substr(i + 1, end - i - 1);
            std::size_t index = arguments.size(); // stays invalid if the placeholder's number is too large
            auto* rest = std::from_chars(placeholder.data(), placeholder.data() + placeholder.size(), index).ptr;
            auto specifier = placeholder.substr(static_cast<std::size_t>(rest - placeholder.data()));
            if (index < arguments.size() && (specifier.empty() || specifier.starts_with(':')))
            {
                text += arguments.begin()[index].ToText(specifier.empty() ? specifier : specifier.substr(1));
                i = end;
                continue;
            }
        }
        text += c;
    }
    return text;
}

} // namespace Detail
} // namespace Platform
