#include "tools/gallery/Arguments.h"

#include "platform/base/Text.h"

#include <charconv>

namespace Gallery
{

using Platform::Format;

const char* const k_help = R"(./run gallery [OPTION…]
Shows how the game looks, page by page.

  --page NAME            begins with this page
  --list                 names all pages
  --size WIDTHxHEIGHT    of the window and of the picture, in pixels; 720x1280
  --frames N             ends after N frames, 60 to the second
  --screenshot FILE.png  saves the last frame, the 60th unless --frames says otherwise
  --touch "X,Y; X,Y-X,Y" taps and drags before those frames, in pixels from the upper left corner
)";

namespace
{

constexpr int k_largestSize = 8192;
constexpr int k_mostFrames = 1'000'000;

// Takes a whole number off the front.
std::optional<int> TakeNumber(std::string_view& text, int least, int most)
{
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || number < least || number > most)
        return std::nullopt;
    text.remove_prefix(static_cast<std::size_t>(end - text.data()));
    return number;
}

bool Take(std::string_view& text, char sign)
{
    if (!text.starts_with(sign))
        return false;
    text.remove_prefix(1);
    return true;
}

bool TakePoint(std::string_view& text, Platform::Vector2& point)
{
    const auto x = TakeNumber(text, 0, k_largestSize);
    const bool hasComma = Take(text, ',');
    const auto y = TakeNumber(text, 0, k_largestSize);
    if (!x || !hasComma || !y)
        return false;
    point = {static_cast<float>(*x), static_cast<float>(*y)};
    return true;
}

std::vector<Touch> ParseTouches(std::string_view text)
{
    const std::string_view whole = text;
    std::vector<Touch> touches;
    do
    {
        while (Take(text, ' '))
        {
        }
        Touch& touch = touches.emplace_back();
        bool isRight = TakePoint(text, touch.from);
        touch.to = touch.from;
        if (isRight && Take(text, '-'))
            isRight = TakePoint(text, touch.to);
        while (Take(text, ' '))
        {
        }
        if (!isRight || (!text.empty() && !text.starts_with(';')))
            throw UsageError(
                Format("--touch takes points and lines such as \"540,300; 100,900-100,200\", not \"{0}\".", whole));
    } while (Take(text, ';'));
    return touches;
}

void ParseSize(std::string_view text, Arguments& arguments)
{
    const std::string_view whole = text;
    const auto width = TakeNumber(text, 1, k_largestSize);
    const bool hasCross = Take(text, 'x');
    const auto height = TakeNumber(text, 1, k_largestSize);
    if (!width || !hasCross || !height || !text.empty())
        throw UsageError(Format("--size takes a size such as 1080x1920, not \"{0}\".", whole));
    arguments.width = *width;
    arguments.height = *height;
}

int ParseFrames(std::string_view text)
{
    const std::string_view whole = text;
    const auto frames = TakeNumber(text, 1, k_mostFrames);
    if (!frames || !text.empty())
        throw UsageError(Format("--frames takes a whole number from 1 to {0}, not \"{1}\".", k_mostFrames, whole));
    return *frames;
}

} // namespace

Arguments ParseArguments(const std::vector<std::string>& arguments)
{
    Arguments parsed;
    for (std::size_t i = 0; i < arguments.size(); ++i)
    {
        const std::string& option = arguments[i];
        const auto value = [&]() -> const std::string& {
            if (i + 1 == arguments.size())
                throw UsageError(Format("{0} needs a value; --help names the options.", option));
            return arguments[++i];
        };
        if (option == "--help")
            parsed.wantsHelp = true;
        else if (option == "--list")
            parsed.wantsList = true;
        else if (option == "--page")
            parsed.page = value();
        else if (option == "--size")
            ParseSize(value(), parsed);
        else if (option == "--frames")
            parsed.frames = ParseFrames(value());
        else if (option == "--screenshot")
            parsed.screenshot = value();
        else if (option == "--touch")
            parsed.touches = ParseTouches(value());
        else
            throw UsageError(Format("There is no option \"{0}\"; --help names them.", option));
    }
    return parsed;
}

} // namespace Gallery
