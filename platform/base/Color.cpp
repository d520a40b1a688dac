#include "platform/base/Color.h"

#include "platform/base/JsonReader.h"

#include <charconv>

namespace Platform
{

void Read(JsonReader& json, Color& color)
{
    std::string text;
    json.Value(text);
    unsigned value = 0;
    const char* const end = text.data() + text.size();
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#' ||
        std::from_chars(text.data() + 1, end, value, 16).ptr != end)
        json.Fail("expected a colour, as in \"#ff8800\"");
    if (text.size() == 7)
        value = value << 8 | 0xFF;
    const auto part = [value](int shift) { return static_cast<float>(value >> shift & 0xFF) / 255; };
    color = {part(24), part(16), part(8), part(0)};
}

} // namespace Platform
