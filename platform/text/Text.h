#pragma once

#include "platform/drawing/Graphic.h"
#include "platform/scene/Layout.h"
#include "platform/text/TextLayout.h"

#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Platform
{

class FontFamily;
class ShapedText;
struct Sprite;

// A text in its rectangle. Understands <color=#rrggbbaa>, <size=45>, <s> and <link=id> with their closing tags, unless
// rich text is off; other tags are shown as they stand. Without a font it shows nothing.
class Text : public Graphic, public ILayoutElement
{
public:
    Text();
    ~Text() override;

    const std::string& GetText() const { return _text; } // UTF-8
    void SetText(std::string text);

    void SetFont(std::shared_ptr<const FontFamily> font);
    void SetFontSize(float size); // in units of the canvas
    void SetAlignment(TextAlign horizontal, TextAlign vertical);
    bool Wraps() const { return _settings.wraps; }
    void SetWraps(bool wraps);
    void SetStruck(bool isStruck);
    // Lets the text shrink to fit into its rectangle, but not below this font size. A single line that isn't rich and
    // is still too long ends with "…".
    void SetSmallestSize(float size);
    // Draws an outline around the letters. The width is in units of the canvas; 0 removes the outline.
    void SetOutline(float width, const Color& color);
    // Turn this off for texts that players have written. To insert such a text into a rich one, use EscapeTags.
    void SetRich(bool isRich);
    // Shows only the first characters, without changing the layout, as for a typewriter effect.
    void SetVisibleCharacters(int count);
    static constexpr int k_all = -1;
    int CharacterCount() const;

    // The id of the link at a point of the screen.
    std::optional<std::string> LinkAt(Vector2 screenPoint) const;

    // Lines, characters and links, in the object's own space; laid out again only if something has changed.
    const TextLayout& GetLayout() const { return LayoutIn(Object().LocalRect()); }

    Sizes LayoutWidth() const override;
    Sizes LayoutHeight() const override;

protected:
    void BuildMesh(Mesh& mesh, const MeshSpace& space) override;

private:
    const ShapedText& Shaped() const;
    const TextLayout& LayoutIn(const Rect& rect) const;
    Vector2 SizeIn(float width) const;
    void MarkShapeChanged();
    void MarkLayoutChanged();

    std::string _text;
    std::shared_ptr<const FontFamily> _font;
    float _fontSize = 36;
    TextLayout::Settings _settings;
    float _smallestSize = std::numeric_limits<float>::infinity();
    float _outlineWidth = 0;
    Color _outlineColor;
    bool _isRich = true;
    int _visibleCharacters = k_all;

    // Caches.
    mutable std::unique_ptr<const ShapedText> _shaped;
    mutable TextLayout _layout;
    mutable Rect _layoutRect;
    mutable bool _hasLayout = false;
    mutable bool _isMeasured = false;                  // a layout has asked for the preferred size
    std::vector<std::shared_ptr<const Sprite>> _drawn; // keeps the mesh's glyphs in the atlas
};

} // namespace Platform
