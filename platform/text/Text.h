#pragma once

#include "platform/render/Graphic.h"
#include "platform/scene/Layout.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

namespace Platform
{

class FontFamily;
class TextLayout;

enum class TextAlign : std::uint8_t
{
    Start,
    Centre,
    End
};

// A text in its rectangle. Understands <color=#rrggbbaa>, <size=45>, <s> and <link=id> with their closing tags, unless
// rich text is off; other tags are shown as they stand.
class Text : public Graphic, public ILayoutElement
{
public:
    const std::string& GetText() const { return _text; } // UTF-8
    void SetText(std::string text);

    const std::shared_ptr<const FontFamily>& GetFont() const { return _font; }
    void SetFont(std::shared_ptr<const FontFamily> font);
    float FontSize() const { return _fontSize; } // in units of the canvas
    void SetFontSize(float size);
    void SetAlignment(TextAlign horizontal, TextAlign vertical);
    bool Wraps() const { return _wraps; }
    void SetWraps(bool wraps);
    bool IsRich() const { return _isRich; }
    void SetRich(bool isRich);
    // Shows only so many characters, in the place that they have in the whole text.
    void SetVisibleCharacters(int count);
    static constexpr int k_all = -1;

    // The id of the link at a point of the screen.
    std::optional<std::string> LinkAt(Vector2 screenPoint) const;

    // Lines, characters and links, in the object's own space; laid out again only if something has changed.
    const TextLayout& GetLayout() const;

    Sizes LayoutWidth() const override;
    Sizes LayoutHeight() const override;

protected:
    void BuildMesh(Mesh& mesh, const MeshSpace& space) override;

private:
    std::string _text;
    std::shared_ptr<const FontFamily> _font;
    float _fontSize = 36;
    TextAlign _horizontal = TextAlign::Start;
    TextAlign _vertical = TextAlign::Start;
    bool _wraps = true;
    bool _isRich = true;
    int _visibleCharacters = k_all;
    mutable std::shared_ptr<const TextLayout> _layout;
};

} // namespace Platform
