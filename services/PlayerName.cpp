#include "services/PlayerName.h"

#include <hb.h>

#include <algorithm>
#include <memory>
#include <span>

namespace ZUB
{
namespace
{

constexpr std::size_t k_longestInBytes = 100;
constexpr int k_shortest = 3;
constexpr int k_longest = 25;
// Combining marks on one letter. No language needs more, and a taller stack would cover the lines above.
constexpr int k_maxMarks = 3;

bool IsBlank(hb_codepoint_t character)
{
    constexpr hb_codepoint_t k_blanks[] = {0x115F, 0x1160, 0x2800, 0x3164, 0xFFA0}; // invisible, but not spaces
    switch (hb_unicode_general_category(hb_unicode_funcs_get_default(), character))
    {
    case HB_UNICODE_GENERAL_CATEGORY_SPACE_SEPARATOR:
    case HB_UNICODE_GENERAL_CATEGORY_FORMAT:
    case HB_UNICODE_GENERAL_CATEGORY_UNASSIGNED:
        return true;
    default:
        return std::ranges::find(k_blanks, character) != std::end(k_blanks);
    }
}

bool IsMark(hb_codepoint_t character)
{
    const auto category = hb_unicode_general_category(hb_unicode_funcs_get_default(), character);
    return category == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK ||
           category == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK;
}

bool EndsLine(hb_codepoint_t character)
{
    const auto category = hb_unicode_general_category(hb_unicode_funcs_get_default(), character);
    return category == HB_UNICODE_GENERAL_CATEGORY_CONTROL || category == HB_UNICODE_GENERAL_CATEGORY_LINE_SEPARATOR ||
           category == HB_UNICODE_GENERAL_CATEGORY_PARAGRAPH_SEPARATOR;
}

} // namespace

bool IsPlayerName(std::string_view name)
{
    if (name.size() > k_longestInBytes)
        return false;
    const std::unique_ptr<hb_buffer_t, decltype(&hb_buffer_destroy)> buffer(hb_buffer_create(), hb_buffer_destroy);
    hb_buffer_add_utf8(buffer.get(), name.data(), static_cast<int>(name.size()), 0, -1);
    unsigned count = 0;
    const hb_glyph_info_t* const characters = hb_buffer_get_glyph_infos(buffer.get(), &count);

    int length = 0;
    int marks = 0;
    bool isVisible = false;
    for (const auto& [character, mask, cluster, var1, var2] : std::span(characters, count))
    {
        length += character > 0xFFFF ? 2 : 1;
        marks = IsMark(character) ? marks + 1 : 0;
        isVisible = isVisible || (marks == 0 && !IsBlank(character));
        if (EndsLine(character) || marks > k_maxMarks)
            return false;
    }
    return isVisible && length >= k_shortest && length <= k_longest;
}

} // namespace ZUB
