#include "platform/base/JsonNesting.h"

#include <algorithm>

namespace Platform
{
namespace
{

// Calls the function for each character outside string literals.
template <typename Function>
void ForEachOutsideTexts(std::string_view json, const Function& function)
{
    bool isInText = false;
    for (std::size_t i = 0; i < json.size(); i++)
    {
        const char c = json[i];
        if (c == '"')
            isInText = !isInText;
        else if (isInText)
            i += c == '\\'; // skips the escaped character
        else
            function(c);
    }
}

} // namespace

bool IsNestedTooDeeply(std::string_view json)
{
    constexpr int k_deepest = 200;

    int depth = 0;
    int deepest = 0;
    ForEachOutsideTexts(json, [&](char c) {
        if (c == '[' || c == '{')
            deepest = std::max(deepest, ++depth);
        else if (c == ']' || c == '}')
            depth--;
    });
    return deepest > k_deepest;
}

std::size_t CountElements(std::string_view json)
{
    std::size_t count = 0;
    ForEachOutsideTexts(json, [&](char c) { count += c == ',' || c == '[' || c == '{'; });
    return count;
}

} // namespace Platform
