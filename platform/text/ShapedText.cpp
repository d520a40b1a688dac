#include "platform/text/ShapedText.h"

#include "platform/text/Font.h"
#include "platform/text/FontFamily.h"
#include "platform/text/Graphemes.h"

#include <hb.h>

#include <algorithm>
#include <linebreak.h>

namespace Platform
{
namespace
{

hb_unicode_general_category_t CategoryOf(char32_t character)
{
    return hb_unicode_general_category(hb_unicode_funcs_get_default(), character);
}

// Line ends, control characters, joiners and directional marks. Most fonts would show them as boxes.
bool IsInvisible(char32_t character)
{
    switch (CategoryOf(character))
    {
    case HB_UNICODE_GENERAL_CATEGORY_CONTROL:
    case HB_UNICODE_GENERAL_CATEGORY_FORMAT:
    case HB_UNICODE_GENERAL_CATEGORY_LINE_SEPARATOR:
    case HB_UNICODE_GENERAL_CATEGORY_PARAGRAPH_SEPARATOR:
        return true;
    default:
        return character >= 0xFE00 && character <= 0xFE0F; // variation selectors
    }
}

bool IsSpace(char32_t character) { return CategoryOf(character) == HB_UNICODE_GENERAL_CATEGORY_SPACE_SEPARATOR; }

// HB_SCRIPT_INVALID for characters that go with any script, such as digits.
hb_script_t ScriptOf(char32_t character)
{
    const hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), character);
    return script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED ? HB_SCRIPT_INVALID : script;
}

bool CanShow(const Font& font, std::u32string_view text)
{
    return std::ranges::all_of(text, [&](char32_t character) { return font.Has(character) || IsInvisible(character); });
}

// Whether to draw a grapheme cluster as an emoji: if no other font has it, or if it contains U+FE0F, which turns a
// plain heart into an emoji.
bool IsEmoji(std::u32string_view letter, const FontFamily& family)
{
    constexpr char32_t k_asPicture = 0xFE0F;
    return CanShow(*family.Emoji(), letter) &&
           ((letter[0] > 0x7F && letter.find(k_asPicture) != letter.npos) ||
            std::ranges::none_of(family.Fonts(), [&](const auto& font) { return CanShow(*font, letter); }));
}

// Gives each word the first font that has all its characters, so that no word changes its look half-way. If there is
// none, each character gets a font of its own.
std::vector<const Font*> ChooseFonts(std::u32string_view text, const FontFamily& family)
{
    std::vector<const Font*> chosen(text.size(), family.Fonts()[0].get());
    const Font* const emoji = family.Emoji();
    constexpr char32_t k_firstSign = 0x2000; // every emoji contains a character with at least this code
    if (emoji && std::ranges::any_of(text, [](char32_t character) { return character >= k_firstSign; }))
    {
        const std::vector<std::size_t> bounds = GraphemeBounds(text);
        for (std::size_t i = 1; i < bounds.size(); ++i)
            if (IsEmoji(text.substr(bounds[i - 1], bounds[i] - bounds[i - 1]), family))
                std::fill(chosen.begin() + bounds[i - 1], chosen.begin() + bounds[i], emoji);
    }

    for (std::size_t first = 0, end = 0; first < text.size(); first = end + 1)
    {
        end = first;
        while (end < text.size() && !IsSpace(text[end]) && chosen[end] != emoji)
            ++end;
        const auto chooseFor = [&](std::size_t from, std::size_t to) {
            for (const auto& font : family.Fonts())
            {
                if (!CanShow(*font, text.substr(from, to - from)))
                    continue;
                std::fill(chosen.begin() + from, chosen.begin() + to, font.get());
                return true;
            }
            return false;
        };
        if (!chooseFor(first, end))
            for (std::size_t i = first; i < end; ++i)
                chooseFor(i, i + 1);
    }
    return chosen;
}

} // namespace

ShapedText::ShapedText(std::string_view text, bool hasTags, const FontFamily& family, float size)
    : _mainFont(family.Fonts()[0].get()), _size(size)
{
    RichText rich(text, hasTags);
    for (const RichText::Character& character : rich.characters)
    {
        const float ownSize = rich.styles[character.style].size;
        _characters.push_back(
            {0, ownSize > 0 ? ownSize : size, character.style, IsSpace(character.code), false, Break::No});
    }
    FindBreaks(rich);
    Shape(rich, family);
    _styles = std::move(rich.styles);
    _links = std::move(rich.links);
}

// libunibreak 5.1 aborts at the letters of flags (regional indicators) and at U+FFFF.
static utf32_t BreakableCode(char32_t code)
{
    return (code >= 0x1F1E6 && code <= 0x1F1FF) || code == 0xFFFF ? U'A' : code;
}

void ShapedText::FindBreaks(const RichText& text)
{
    [[maybe_unused]] static const bool isReady = (init_linebreak(), true);
    std::vector<utf32_t> codes;
    for (const RichText::Character& character : text.characters)
        codes.push_back(BreakableCode(character.code));
    codes.push_back(U'A'); // otherwise the text's end would count as a line break
    std::vector<char> breaks(codes.size());
    set_linebreaks_utf32(codes.data(), codes.size(), "", breaks.data());
    for (std::size_t i = 0; i < _characters.size(); ++i)
        if (breaks[i] == LINEBREAK_ALLOWBREAK)
            _characters[i].after = Break::Allowed;
        else if (breaks[i] == LINEBREAK_MUSTBREAK)
            _characters[i].after = Break::Needed;
}

void ShapedText::Shape(const RichText& text, const FontFamily& family)
{
    std::u32string codes;
    for (const RichText::Character& character : text.characters)
        codes += character.code;
    const std::vector<const Font*> fonts = ChooseFonts(codes, family);
    hb_script_t script = HB_SCRIPT_LATIN;
    std::size_t first = 0;
    const auto endRun = [&](std::size_t end) {
        if (first < end)
            ShapeRun(text, first, end, *fonts[first], script);
        first = end;
    };
    for (std::size_t i = 0; i < fonts.size(); ++i)
    {
        const hb_script_t next = ScriptOf(text.characters[i].code);
        if (fonts[i] != fonts[first] || _characters[i].size != _characters[first].size ||
            (next != HB_SCRIPT_INVALID && next != script))
            endRun(i);
        if (next != HB_SCRIPT_INVALID)
            script = next;
    }
    endRun(fonts.size());
}

void ShapedText::ShapeRun(
    const RichText& text, std::size_t first, std::size_t end, const Font& font, std::uint32_t script)
{
    static hb_buffer_t* const buffer = hb_buffer_create();
    // Our fonts draw Cyrillic in its Bulgarian form unless the language is set.
    static const hb_language_t russian = hb_language_from_string("ru", -1);
    static const hb_language_t english = hb_language_from_string("en", -1);

    hb_buffer_clear_contents(buffer);
    for (std::size_t i = first; i < end; ++i)
        if (font.HasPictures() || !IsInvisible(text.characters[i].code)) // emoji need their joiners
            hb_buffer_add(buffer, text.characters[i].code, static_cast<unsigned int>(i));
    hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_buffer_set_script(buffer, static_cast<hb_script_t>(script));
    hb_buffer_set_language(buffer, script == HB_SCRIPT_CYRILLIC ? russian : english);
    hb_shape(font.Shapes(), buffer, nullptr, 0);

    // Scales fallback fonts to the cap height of the main one.
    const float size = _characters[first].size * _mainFont->CapHeight() / font.CapHeight();
    const float scale = size / font.UnitsPerSize();
    unsigned int count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    for (unsigned int i = 0; i < count; ++i)
    {
        Character& character = _characters[glyphs[i].cluster];
        const Vector2 offset{
            character.width + static_cast<float>(positions[i].x_offset) * scale,
            static_cast<float>(positions[i].y_offset) * scale};
        _glyphs.push_back({&font, glyphs[i].codepoint, size, static_cast<int>(glyphs[i].cluster), offset});
        character.width += static_cast<float>(positions[i].x_advance) * scale;
        // Condensed fonts leave so little room between words that "Level 6" reads as one word.
        constexpr float k_minSpace = 0.18F;
        if (const char32_t code = text.characters[glyphs[i].cluster].code; code == U' ' || code == U'\u00A0')
            character.width = std::max(character.width, k_minSpace * size);
        character.hasGlyph = true;
    }
}

} // namespace Platform
