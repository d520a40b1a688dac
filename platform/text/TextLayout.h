#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Geometry.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Platform
{

class Font;

// A text after shaping and line breaking: where its glyphs, characters and links lie. Positions are those of the
// rectangle that it was laid out in.
class TextLayout
{
public:
    struct Glyph
    {
        const Font* font;
        std::uint32_t index;
        float size;       // of the font, in units
        Vector2 position; // of its origin on the base line
        Color color;      // multiplied with the text's own
        int character;    // the first one that it shows, counted without tags
    };

    struct Line
    {
        int first; // character
        int end;
        float baseLine;
        float ascent;
        float descent;
        std::vector<float> edges; // before each character and after the last, from left to right or the other way round
    };

    struct Link
    {
        std::string id;
        std::vector<Rect> areas; // one a line
    };

    const std::vector<Glyph>& Glyphs() const { return _glyphs; }
    const std::vector<Line>& Lines() const { return _lines; }
    const std::vector<Link>& Links() const { return _links; }
    const std::vector<Rect>& Strikes() const { return _strikes; }
    Vector2 Size() const { return _size; }

    // For a text field: between which characters a point falls, and where a caret stands.
    int CharacterAt(Vector2 point) const;
    Rect CaretAt(int character) const;

private:
    friend class TextShaper;

    std::vector<Glyph> _glyphs;
    std::vector<Line> _lines;
    std::vector<Link> _links;
    std::vector<Rect> _strikes;
    Vector2 _size;
};

} // namespace Platform
