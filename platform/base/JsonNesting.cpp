#include "platform/base/JsonNesting.h"

#include <cstddef>

namespace Platform
{

bool IsNestedTooDeeply(std::string_view json)
{
    constexpr int k_deepest = 200;

    int depth = 0;
    bool isInText = false;
    for (std::size_t i = 0; i < json.size(); i++)
    {
        const char c = json[i];
        if (c == '"')
            isInText = !isInText;
        else if (isInText)
            i += c == '\\'; // whatever it escapes
        else if (c == '[' || c == '{')
        {
            if (++depth > k_deepest)
                return true;
        }
        else if (c == ']' || c == '}')
            depth--;
    }
    return false;
}

} // namespace Platform
