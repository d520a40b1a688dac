#include "fighters/RecipeText.h"

#include <nlohmann/json.hpp>

#include <cmath>
#include <string_view>

namespace Art
{
namespace
{

using Json = nlohmann::ordered_json;

std::string PrintAt(const Json& json, std::size_t indent)
{
    constexpr std::size_t k_width = 110;
    if (!json.is_structured())
        return json.dump();
    const std::string_view brackets = json.is_array() ? "[]" : "{}";
    const auto join = [&](const std::string& start, const std::string& between, const std::string& end) {
        std::string text = brackets[0] + start;
        for (const auto& [key, value] : json.items())
            text += (text.size() > 1 + start.size() ? "," + between : "") +
                    (json.is_object() ? "\"" + key + "\": " : "") + PrintAt(value, indent + 2);
        return text + end + brackets[1];
    };
    const std::string space = json.is_object() ? " " : "";
    std::string line = json.empty() ? std::string(brackets) : join(space, " ", space);
    if (indent > 0 && indent + line.size() < k_width && line.find('\n') == std::string::npos)
        return line;
    const std::string next = "\n" + std::string(indent + 2, ' ');
    return join(next, next, "\n" + std::string(indent, ' '));
}

} // namespace

std::string Print(const Json& recipe) { return PrintAt(recipe, 0) + "\n"; }

double Rounded(float number) { return std::round(static_cast<double>(number) * 100) / 100; }

double Seconds(int tick) { return std::round(tick / 60.0 * 1000) / 1000; }

} // namespace Art
