#include "battle/runtime/InputRecording.h"

#include "battle/content/InputNames.h"
#include "platform/base/Text.h"

#include <optional>
#include <sstream>
#include <stdexcept>

namespace ZUB
{
namespace
{

std::string_view NameOf(int code)
{
    for (const auto& [name, value] : k_inputNames)
        if (static_cast<int>(value) == code)
            return name;
    throw std::out_of_range("code");
}

std::optional<int> ParseCode(const std::string& text)
{
    const auto number = Platform::ParseInt(text);
    for (const auto& [name, value] : k_inputNames)
        if (text == name || number == static_cast<int>(value))
            return static_cast<int>(value);
    return std::nullopt;
}

// Adds a line's input to the recording. Returns an error message, which is empty if the line is valid.
std::string ReadLine(std::string line, InputRecording& recording)
{
    line.resize(std::min(line.find('#'), line.size()));
    std::istringstream words(line);
    std::string tickText;
    std::string codeText;
    std::string rest;
    if (!(words >> tickText))
        return {};
    if (!(words >> codeText) || words >> rest)
        return "expected a tick and an input, as in \"412 HomingDash\"";

    const auto tick = Platform::ParseInt(tickText);
    if (!tick || *tick < 0)
        return Platform::Format("\"{0}\" is not a tick", tickText);
    const auto code = ParseCode(codeText);
    if (!code)
        return Platform::Format("\"{0}\" is not an input: expected 0 to 22, or a name like HomingDash", codeText);
    if (!recording.emplace(*tick, *code).second)
        return Platform::Format("tick {0} is there twice", *tick);
    return {};
}

} // namespace

std::string ToText(const InputRecording& recording)
{
    std::string text;
    for (const auto& [tick, code] : recording)
        text += Platform::Format("{0} {1}\n", tick, NameOf(code));
    return text;
}

InputRecording ParseInputRecording(const std::string& text, const std::string& source)
{
    InputRecording recording;
    std::istringstream lines(text);
    std::string line;
    for (int number = 1; std::getline(lines, line); number++)
        if (const std::string fault = ReadLine(line, recording); !fault.empty())
            throw std::runtime_error(Platform::Format("{0}:{1}: {2}", source, number, fault));
    return recording;
}

} // namespace ZUB
