#include "platform/text/Text.h"

#include "platform/pictures/Atlas.h"
#include "platform/text/Font.h"
#include "platform/text/FontFamily.h"
#include "platform/text/Graphemes.h"
#include "platform/text/ShapedText.h"

#include <limits>

namespace Platform
{

Text::Text() = default;
Text::~Text() = default;

void Text::SetText(std::string text)
{
    if (_text == text)
        return;
    _text = std::move(text);
    MarkShapeChanged();
}

void Text::SetFont(std::shared_ptr<const FontFamily> font)
{
    if (_font == font)
        return;
    _shaped.reset(); // it points into the former font
    _layout = {};
    _font = std::move(font);
    MarkShapeChanged();
}

void Text::SetFontSize(float size)
{
    if (std::exchange(_fontSize, size) != size)
        MarkShapeChanged();
}

void Text::SetRich(bool isRich)
{
    if (std::exchange(_isRich, isRich) != isRich)
        MarkShapeChanged();
}

void Text::SetAlignment(TextAlign horizontal, TextAlign vertical)
{
    if (_settings.horizontal == horizontal && _settings.vertical == vertical)
        return;
    _settings.horizontal = horizontal;
    _settings.vertical = vertical;
    MarkLayoutChanged();
}

void Text::SetWraps(bool wraps)
{
    if (std::exchange(_settings.wraps, wraps) != wraps)
        MarkLayoutChanged();
}

void Text::SetStruck(bool isStruck)
{
    if (std::exchange(_settings.isStruck, isStruck) != isStruck)
        MarkLayoutChanged();
}

void Text::SetSmallestSize(float size)
{
    if (std::exchange(_smallestSize, size) != size)
        MarkLayoutChanged();
}

void Text::SetOutline(float width, const Color& color)
{
    ChangeMesh(*this, _outlineWidth, std::max(width, 0.0F));
    ChangeMesh(*this, _outlineColor, color);
}

void Text::SetVisibleCharacters(int count) { ChangeMesh(*this, _visibleCharacters, count); }

int Text::CharacterCount() const { return _font ? static_cast<int>(Shaped().Characters().size()) : 0; }

void Text::MarkShapeChanged()
{
    _shaped.reset();
    MarkLayoutChanged();
}

void Text::MarkLayoutChanged()
{
    _hasLayout = false;
    MarkMeshChanged();
    // A text whose size no layout has asked for needs no layout pass, even if it changes on every frame.
    if (std::exchange(_isMeasured, false))
        Object().MarkLayoutChanged();
}

namespace
{

// Truncates a text to fit the width, with "…" at its end.
ShapedText Shorten(const std::string& text, const FontFamily& font, float size, float width)
{
    const std::vector<std::size_t> bounds = GraphemeBounds(text);
    const auto shorten = [&](std::size_t letters) {
        std::size_t length = bounds[letters];
        while (length > 0 && text[length - 1] == ' ')
            --length;
        return ShapedText(text.substr(0, length) + "…", false, font, size);
    };
    std::size_t least = 0;
    std::size_t most = bounds.size() - 1;
    while (most - least > 1)
    {
        const std::size_t middle = (least + most) / 2;
        const float needed = TextLayout::SizeOf(shorten(middle), std::numeric_limits<float>::infinity()).x;
        (needed <= width ? least : most) = middle;
    }
    return shorten(least);
}

} // namespace

const ShapedText& Text::Shaped() const
{
    if (!_shaped)
        _shaped = std::make_unique<ShapedText>(_text, _isRich, *_font, _fontSize);
    return *_shaped;
}

const TextLayout& Text::LayoutIn(const Rect& rect) const
{
    if (_font && (!_hasLayout || _layoutRect != rect))
    {
        TextLayout::Settings settings = _settings;
        settings.leastScale = std::min(_smallestSize / _fontSize, 1.0F);
        _layout = TextLayout(Shaped(), rect, settings);
        const bool isCut = !_isRich && !settings.wraps && _smallestSize <= _fontSize && _visibleCharacters == k_all;
        if (constexpr float k_tolerance = 0.5F; isCut && _layout.Size().x > rect.Width() + k_tolerance)
            _layout = TextLayout(Shorten(_text, *_font, _fontSize, rect.Width() / settings.leastScale), rect, settings);
        _layoutRect = rect;
        _hasLayout = true;
    }
    return _layout;
}

Vector2 Text::SizeIn(float width) const
{
    _isMeasured = true;
    return _font ? TextLayout::SizeOf(Shaped(), width) : Vector2();
}

ILayoutElement::Sizes Text::LayoutWidth() const { return {0, SizeIn(std::numeric_limits<float>::infinity()).x}; }

ILayoutElement::Sizes Text::LayoutHeight() const
{
    return {0, SizeIn(_settings.wraps ? Object().Size().x : std::numeric_limits<float>::infinity()).y};
}

std::optional<std::string> Text::LinkAt(Vector2 screenPoint) const
{
    const Vector2 point = Object().ToLocal({screenPoint.x, screenPoint.y}).XY();
    for (const TextLayout::Link& link : GetLayout().Links())
        for (const Rect& area : link.areas)
            if (area.Contains(point))
                return link.id;
    return std::nullopt;
}

void Text::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    const TextLayout& layout = LayoutIn(space.rect);
    // A tag's colour replaces the text's own, but the text's alpha still applies.
    const auto colorOf = [own = GetColor()](const std::optional<Color>& tag) {
        return tag ? Color{tag->r, tag->g, tag->b, tag->a * own.a} : own;
    };
    const auto isHidden = [this](int character) {
        return _visibleCharacters != k_all && character >= _visibleCharacters;
    };

    std::vector<std::shared_ptr<const Sprite>> drawn;
    const std::size_t layers = _outlineWidth > 0 ? 2 : 1;
    mesh.vertices.reserve(4 * layers * layout.Glyphs().size());
    mesh.indices.reserve(6 * layers * layout.Glyphs().size());
    const auto draw = [&](float outline) {
        for (const TextLayout::Glyph& glyph : layout.Glyphs())
        {
            if (isHidden(glyph.character))
                break;
            const Font::Glyph& image =
                glyph.font->GlyphFor(glyph.index, glyph.size * space.scaleFactor, outline * space.scaleFactor);
            if (!image.sprite)
                continue;
            drawn.push_back(image.sprite);
            Color color = outline > 0 ? colorOf(_outlineColor) : colorOf(glyph.color);
            if (outline == 0 && glyph.font->HasPictures())
                color = {1, 1, 1, color.a};
            const float pixel = glyph.size / image.size; // size of a pixel of the glyph, in units
            const Vector2 corner = glyph.position + image.offset * pixel;
            mesh.AddQuad({corner, corner + image.sprite->size * pixel}, image.sprite->UV(), image.sprite->layer, color);
        }
        const Sprite& white = Atlas::Shared().White();
        const Vector2 rim{outline, outline};
        for (const TextLayout::Strike& strike : layout.Strikes())
            if (!isHidden(strike.end - 1))
                mesh.AddQuad(
                    {strike.area.min - rim, strike.area.max + rim}, white.UV(), white.layer,
                    outline > 0 ? colorOf(_outlineColor) : colorOf(strike.color));
    };
    if (_outlineWidth > 0) // drawn first, so that outlines cover no letters
        draw(_outlineWidth);
    draw(0);
    _drawn = std::move(drawn);
}

} // namespace Platform
