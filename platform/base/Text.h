#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

namespace Platform
{

// The shortest text that parses back to the same number, with a decimal point in any locale.
std::string ToText(double value);
std::string ToText(float value);

template <std::integral T>
std::string ToText(T value)
{
    return std::to_string(value);
}

// Parses the whole text as an integer. std::nullopt if it isn't one or doesn't fit.
std::optional<int> ParseInt(std::string_view text);

namespace Detail
{

// A type-erased argument of Format.
class FormatArgument
{
public:
    FormatArgument(std::string_view text) : _value(text) {}
    FormatArgument(const std::string& text) : _value(std::string_view(text)) {}
    FormatArgument(const char* text) : _value(std::string_view(text)) {}
    FormatArgument(bool value) : _value(std::string_view(value ? "True" : "False")) {}
    FormatArgument(float value) : _value(value) {}
    FormatArgument(double value) : _value(value) {}
    template <std::integral T>
    FormatArgument(T value)
        : _value(static_cast<std::conditional_t<std::is_signed_v<T>, std::int64_t, std::uint64_t>>(value))
    {}

    std::string ToText(std::string_view specifier) const;

private:
    std::variant<std::string_view, std::int64_t, std::uint64_t, float, double> _value;
};

std::string FormatText(std::string_view pattern, std::initializer_list<FormatArgument> arguments);

} // namespace Detail

// Format("Start: {0} End: {1}", start, end). "{0:D6}" pads an integer with zeros, "{0:0.00}" fixes the decimals. "{{"
// and "}}" stand for braces. A placeholder without a value stays as it is.
template <typename... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments)
{
    return Detail::FormatText(pattern, {Detail::FormatArgument(arguments)...});
}

} // namespace Platform
