#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Geometry.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Platform
{

class Font;
class ShapedText;

enum class TextAlign : std::uint8_t
{
    Start,
    Centre,
    End
};

// A text in its rectangle: where its lines, glyphs, characters and links lie. Positions are in the space of the
// rectangle. A character is a code point outside of tags.
class TextLayout
{
public:
    struct Settings
    {
        TextAlign horizontal = TextAlign::Start;
        TextAlign vertical = TextAlign::Start;
        bool wraps = true;
        bool isStruck = false; // strikes through the whole text
        // The smallest scale to which the text may shrink to fit into its rectangle without breaking words.
        float leastScale = 1;
    };

    struct Glyph
    {
        const Font* font;
        std::uint32_t index;
        float size;                 // font size, in units
        Vector2 position;           // the glyph's origin on the base line
        std::optional<Color> color; // unset: the text's own
        int character;              // index of the first character that the glyph shows
    };

    struct Line
    {
        int first; // index of the first character
        int end;
        int lastCaret; // last caret position on this line; after a line break, the caret is on the next line
        float baseLine;
        float ascent; // ascent and descent are measured from the baseline
        float descent;
        std::vector<float> edges; // x positions before each character and after the last one
    };

    struct Link
    {
        std::string id;
        std::vector<Rect> areas; // one per line
    };

    struct Strike
    {
        Rect area;
        std::optional<Color> color;
        int character; // index of the first character
        int end;       // one past the last character
    };

    TextLayout() = default;
    TextLayout(const ShapedText& text, const Rect& rect, const Settings& settings);

    // The size of a text that is wrapped at this width. At an infinite width, only the text's own line breaks count.
    static Vector2 SizeOf(const ShapedText& text, float width);

    const std::vector<Glyph>& Glyphs() const { return _glyphs; }
    const std::vector<Line>& Lines() const { return _lines; }
    const std::vector<Link>& Links() const { return _links; }
    const std::vector<Strike>& Strikes() const { return _strikes; }
    Vector2 Size() const { return _size; }

    // For a text field: the caret position at a point, and the caret's rectangle.
    int CharacterAt(Vector2 point) const;
    Rect CaretAt(int character) const;

private:
    void Place(const ShapedText& text, const Rect& rect, const Settings& settings);
    void AddMarks(const ShapedText& text, const Line& line, bool isStruck);
    void Scale(float factor);

    std::vector<Glyph> _glyphs;
    std::vector<Line> _lines;
    std::vector<Link> _links;
    std::vector<Strike> _strikes;
    Vector2 _size;
};

} // namespace Platform
