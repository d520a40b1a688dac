#include "platform/text/TextLayout.h"

#include "platform/text/Font.h"
#include "platform/text/ShapedText.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Platform
{
namespace
{

constexpr float k_tolerance = 0.01F; // units; lets a text fit into exactly the width that it has requested

struct Span
{
    std::size_t first;
    std::size_t end;
    float width; // without trailing spaces
    float size;  // font size of the largest character
};

std::vector<Span> BreakLines(const ShapedText& text, float limit)
{
    const auto& characters = text.Characters();
    std::vector<Span> lines;
    Span line{0, 0, 0, 0}; // up to the current character
    Span upToBreak = line; // up to the last possible line break
    float width = 0;       // the line's width, with trailing spaces
    const auto end = [&](const Span& ended) {
        lines.push_back(ended);
        line = upToBreak = {ended.end, ended.end, 0, 0};
        width = 0;
    };
    while (line.end < characters.size())
    {
        const ShapedText::Character& next = characters[line.end];
        if (next.hasGlyph && !next.isSpace && width + next.width > limit + k_tolerance && line.end > line.first)
        {
            end(upToBreak.end > upToBreak.first ? upToBreak : line);
            continue;
        }
        ++line.end;
        width += next.width;
        line.size = std::max(line.size, next.size);
        if (!next.isSpace)
            line.width = width;
        if (next.after == ShapedText::Break::Needed)
            end(line);
        else if (next.after == ShapedText::Break::Allowed)
            upToBreak = line;
    }
    if (line.first == line.end) // the text is empty, or ends with a line break
        line.size = characters.empty() ? text.Size() : characters.back().size;
    if (line.first < line.end || characters.empty() || characters.back().after == ShapedText::Break::Needed)
        lines.push_back(line);
    return lines;
}

Vector2 SizeOf(const std::vector<Span>& lines, const Font& font)
{
    Vector2 size;
    for (const Span& line : lines)
    {
        size.x = std::max(size.x, line.width);
        size.y += line.size * (font.Ascent() + font.Descent());
    }
    return size;
}

float WidestWord(const ShapedText& text)
{
    float widest = 0;
    float width = 0;
    for (const ShapedText::Character& character : text.Characters())
    {
        if (!character.isSpace)
            widest = std::max(widest, width += character.width);
        if (character.after != ShapedText::Break::No)
            width = 0;
    }
    return widest;
}

// The largest scale at which the text fits, but at least settings.leastScale.
float ScaleFor(const ShapedText& text, const Rect& rect, const TextLayout::Settings& settings)
{
    const auto fits = [&](float scale) {
        const Vector2 room = rect.Size() / scale + Vector2{k_tolerance, k_tolerance};
        const float limit = settings.wraps ? room.x : std::numeric_limits<float>::infinity();
        const Vector2 size = TextLayout::SizeOf(text, limit);
        return size.x <= room.x && size.y <= room.y && (!settings.wraps || WidestWord(text) <= room.x);
    };
    if (settings.leastScale >= 1 || fits(1))
        return 1;
    float least = settings.leastScale;
    float most = 1;
    constexpr int k_halvings = 7; // bisection steps, for a precision of a hundredth
    for (int i = 0; i < k_halvings; ++i)
    {
        const float middle = (least + most) / 2;
        (fits(middle) ? least : most) = middle;
    }
    return least;
}

// The share of the free space that goes to the left of the text, or above it.
float Share(TextAlign align) { return static_cast<float>(align) / 2; }

} // namespace

Vector2 TextLayout::SizeOf(const ShapedText& text, float width)
{
    return Platform::SizeOf(BreakLines(text, width), text.MainFont());
}

TextLayout::TextLayout(const ShapedText& text, const Rect& rect, const Settings& settings)
{
    const float scale = ScaleFor(text, rect, settings);
    Place(text, {rect.min / scale, rect.max / scale}, settings);
    if (scale != 1)
        Scale(scale);
}

void TextLayout::Scale(float factor)
{
    const auto scale = [factor](auto&... values) { ((values = values * factor), ...); };
    scale(_size);
    for (Glyph& glyph : _glyphs)
        scale(glyph.size, glyph.position);
    for (Line& line : _lines)
    {
        scale(line.baseLine, line.ascent, line.descent);
        for (float& edge : line.edges)
            scale(edge);
    }
    for (Link& link : _links)
        for (Rect& area : link.areas)
            scale(area.min, area.max);
    for (Strike& strike : _strikes)
        scale(strike.area.min, strike.area.max);
}

void TextLayout::Place(const ShapedText& text, const Rect& rect, const Settings& settings)
{
    const std::vector<Span> spans =
        BreakLines(text, settings.wraps ? rect.Width() : std::numeric_limits<float>::infinity());
    const Font& font = text.MainFont();
    _size = Platform::SizeOf(spans, font);
    for (const std::string& id : text.Links())
        _links.push_back({id, {}});

    float top = rect.max.y - (rect.Height() - _size.y) * Share(settings.vertical);
    _glyphs.reserve(text.Glyphs().size());
    auto glyph = text.Glyphs().begin();
    for (const Span& span : spans)
    {
        const bool endsApart = span.end < text.Characters().size() && span.end > span.first;
        Line line{static_cast<int>(span.first), static_cast<int>(span.end), static_cast<int>(span.end - endsApart)};
        line.ascent = span.size * font.Ascent();
        line.descent = span.size * font.Descent();
        line.baseLine = top - line.ascent;
        top = line.baseLine - line.descent;

        line.edges.reserve(span.end - span.first + 1);
        line.edges.push_back(rect.min.x + (rect.Width() - span.width) * Share(settings.horizontal));
        for (std::size_t i = span.first; i < span.end; ++i)
            line.edges.push_back(line.edges.back() + text.Characters()[i].width);

        for (; glyph != text.Glyphs().end() && glyph->character < line.end; ++glyph)
        {
            const ShapedText::Character& character = text.Characters()[glyph->character];
            const Vector2 origin{line.edges[glyph->character - line.first], line.baseLine};
            _glyphs.push_back(
                {glyph->font, glyph->index, glyph->size, origin + glyph->offset, text.Styles()[character.style].color,
                 glyph->character});
        }
        AddMarks(text, line, settings.isStruck);
        _lines.push_back(std::move(line));
    }
}

void TextLayout::AddMarks(const ShapedText& text, const Line& line, bool isStruck)
{
    const auto& characters = text.Characters();
    int lastVisible = line.end; // one past the last character that is no trailing space
    while (lastVisible > line.first && characters[lastVisible - 1].isSpace)
        --lastVisible;
    for (int first = line.first, end = first; first < lastVisible; first = end)
    {
        const int styleIndex = characters[first].style;
        while (end < lastVisible && characters[end].style == styleIndex)
            ++end;
        const RichText::Style& style = text.Styles()[styleIndex];
        const float left = line.edges[first - line.first];
        const float right = line.edges[end - line.first];
        if (style.link != RichText::k_none)
        {
            const Rect area{{left, line.baseLine - line.descent}, {right, line.baseLine + line.ascent}};
            std::vector<Rect>& areas = _links[style.link].areas;
            if (!areas.empty() && areas.back().min.y == area.min.y)
                areas.back().max.x = right;
            else
                areas.push_back(area);
        }
        if (style.isStruck || isStruck)
        {
            const float size = characters[first].size;
            const float bottom = line.baseLine + text.MainFont().StrikeHeight() * size;
            const Rect area{{left, bottom}, {right, bottom + text.MainFont().StrikeThickness() * size}};
            _strikes.push_back({area, style.color, first, end});
        }
    }
}

int TextLayout::CharacterAt(Vector2 point) const
{
    if (_lines.empty())
        return 0;
    const auto line = std::ranges::find_if(
        _lines, [&](const Line& candidate) { return point.y >= candidate.baseLine - candidate.descent; });
    const Line& hit = line == _lines.end() ? _lines.back() : *line;
    auto nearest = std::ranges::lower_bound(hit.edges, point.x);
    if (nearest == hit.edges.begin())
        return hit.first;
    if (nearest == hit.edges.end() || point.x - nearest[-1] < *nearest - point.x)
        --nearest;
    // A glyph may show several characters: the caret goes behind all of them.
    nearest = std::ranges::upper_bound(hit.edges, *nearest) - 1;
    return std::min(hit.first + static_cast<int>(nearest - hit.edges.begin()), hit.lastCaret);
}

Rect TextLayout::CaretAt(int character) const
{
    if (_lines.empty())
        return {};
    auto line = std::ranges::find_if(
        _lines.rbegin(), _lines.rend(), [&](const Line& candidate) { return candidate.first <= character; });
    const Line& own = line == _lines.rend() ? _lines.front() : *line;
    const float x = own.edges[std::clamp(character, own.first, own.end) - own.first];
    return {{x, own.baseLine - own.descent}, {x, own.baseLine + own.ascent}};
}

} // namespace Platform
