#pragma once

#include "platform/scene/Geometry.h"
#include "platform/text/RichText.h"

#include <cstdint>
#include <string_view>
#include <vector>

namespace Platform
{

class Font;
class FontFamily;

// A text whose glyphs are chosen and measured. It isn't broken into lines yet, because that depends on its rectangle.
// Runs from left to right.
class ShapedText
{
public:
    enum class Break : std::uint8_t
    {
        No,
        Allowed,
        Needed
    };

    struct Glyph
    {
        const Font* font;
        std::uint32_t index;
        float size;
        int character;  // index of the first character that the glyph shows
        Vector2 offset; // from the start of that character on the baseline
    };

    struct Character
    {
        float width; // a ligature's whole width belongs to its first character
        float size;
        int style;
        bool isSpace;
        bool hasGlyph; // only characters with a glyph can begin a line
        Break after;
    };

    ShapedText(std::string_view text, bool hasTags, const FontFamily& family, float size);

    const std::vector<Character>& Characters() const { return _characters; }
    const std::vector<Glyph>& Glyphs() const { return _glyphs; }
    const std::vector<RichText::Style>& Styles() const { return _styles; }
    const std::vector<std::string>& Links() const { return _links; }
    const Font& MainFont() const { return *_mainFont; } // its metrics set the height of lines
    float Size() const { return _size; }

private:
    void FindBreaks(const RichText& text);
    void Shape(const RichText& text, const FontFamily& family);
    void ShapeRun(const RichText& text, std::size_t first, std::size_t end, const Font& font, std::uint32_t script);

    std::vector<Character> _characters;
    std::vector<Glyph> _glyphs;
    std::vector<RichText::Style> _styles;
    std::vector<std::string> _links;
    const Font* _mainFont;
    float _size;
};

} // namespace Platform
