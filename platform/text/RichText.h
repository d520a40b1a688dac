#pragma once

#include "platform/base/Color.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Platform
{

// A parsed text: its characters, and the styles that its tags give them.
struct RichText
{
    static constexpr int k_none = -1;
    static constexpr std::size_t k_longest = 32768; // bytes; the rest of a text isn't shown

    struct Style
    {
        std::optional<Color> color; // unset: the whole text's colour
        float size = 0;             // 0: the whole text's size
        bool isStruck = false;
        int link = k_none; // index into links

        friend bool operator==(const Style&, const Style&) = default;
    };

    struct Character
    {
        char32_t code;
        int style; // index into styles
    };

    // Parses UTF-8. Invalid bytes become U+FFFD.
    RichText(std::string_view text, bool hasTags);

    std::vector<Character> characters;
    std::vector<Style> styles;
    std::vector<std::string> links;
};

// Escapes a text for use within a rich one, so that none of it is read as a tag. For everything that players have
// written.
std::string EscapeTags(std::string_view text);

} // namespace Platform
