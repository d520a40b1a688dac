#pragma once

#include "platform/base/Color.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Platform
{

// A text taken apart into its characters and what its tags say about them.
struct RichText
{
    static constexpr int k_none = -1;
    static constexpr std::size_t k_longest = 32768; // bytes; the rest of a text isn't shown

    struct Style
    {
        std::optional<Color> color; // none for that of the whole text
        float size = 0;             // 0 likewise
        bool isStruck = false;
        int link = k_none; // into links

        friend bool operator==(const Style&, const Style&) = default;
    };

    struct Character
    {
        char32_t code;
        int style; // into styles
    };

    // From UTF-8. What is invalid becomes U+FFFD.
    RichText(std::string_view text, bool hasTags);

    std::vector<Character> characters;
    std::vector<Style> styles;
    std::vector<std::string> links;
};

// The text as it stands, for a place in a rich one: none of it is read as a tag. For whatever players have written.
std::string WithoutTags(std::string_view text);

} // namespace Platform
