#include "platform/robot/Touch.h"

#include "platform/base/Trimmed.h"

#include <charconv>

namespace Platform
{
namespace
{

constexpr float k_largestPlace = 16384;
constexpr double k_longestRest = 600;

// Parses a number at the start of the text and removes it from the text.
template <typename T>
bool Take(std::string_view& text, T& number, T most)
{
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, std::chars_format::fixed);
    if (error != std::errc() || !(number >= 0 && number <= most))
        return false;
    text.remove_prefix(static_cast<std::size_t>(end - text.data()));
    return true;
}

bool Take(std::string_view& text, char sign)
{
    if (!text.starts_with(sign))
        return false;
    text.remove_prefix(1);
    return true;
}

bool Take(std::string_view& text, Vector2& point)
{
    return Take(text, point.x, k_largestPlace) && Take(text, ',') && Take(text, point.y, k_largestPlace);
}

} // namespace

std::optional<Touch> ParseTouch(std::string_view text)
{
    text = Trimmed(text);
    Touch touch;
    if (!Take(text, touch.from))
        return std::nullopt;
    touch.to = touch.from;
    if (Take(text, '-') && !Take(text, touch.to))
        return std::nullopt;
    if (Take(text, ' '))
    {
        text = Trimmed(text);
        touch.isKept = text == "kept";
        if (touch.isKept)
            text = {};
        else if (!Take(text, touch.seconds, k_longestRest) || !Take(text, 's'))
            return std::nullopt;
    }
    return text.empty() ? std::optional(touch) : std::nullopt;
}

std::vector<std::string> SplitSteps(std::string_view text)
{
    std::vector<std::string> steps;
    std::size_t begin = 0;
    bool isQuoted = false;
    for (std::size_t i = 0; i < text.size(); ++i)
    {
        if (text[i] == '"')
            isQuoted = !isQuoted;
        else if (isQuoted && text[i] == '\\')
            ++i;
        else if (!isQuoted && text[i] == ';')
        {
            steps.emplace_back(Trimmed(text.substr(begin, i - begin)));
            begin = i + 1;
        }
    }
    steps.emplace_back(Trimmed(text.substr(begin)));
    return steps;
}

} // namespace Platform
