#pragma once

#include "platform/base/Vector2.h"

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

struct FT_FaceRec_;
struct hb_blob_t;
struct hb_font_t;

namespace Platform
{

struct Sprite;

// A font file. Glyphs are rasterised in the size in which they are drawn, and cached in the atlas. Emoji are bitmaps,
// which come in a single size.
class Font
{
public:
    // All users of a file share one font. Throws std::runtime_error that names the file when it is no font.
    static std::shared_ptr<const Font> Load(const std::string& path);
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    bool Has(char32_t character) const;
    bool HasPictures() const { return _pictureSize > 0; } // whether its glyphs are colour bitmaps

    // Metrics at size 1, measured from the baseline; all are positive. Lines are centred by cap height, so that
    // capitals sit in the middle of buttons.
    float CapHeight() const { return _capHeight; }
    float Ascent() const { return _ascent; }
    float Descent() const { return _descent; }
    // The strikethrough line: its lower edge and its thickness.
    float StrikeHeight() const { return _strikeHeight; }
    float StrikeThickness() const { return _strikeThickness; }

    struct Glyph
    {
        std::shared_ptr<const Sprite> sprite; // null when there is nothing to see
        Vector2 offset;                       // from the origin to the sprite's lower left corner, in pixels
        float size = 1;                       // font size at which the glyph was rasterised, in pixels
    };

    // Returns a glyph from the cache, where it is rasterised on first use. Its size can differ from the requested one:
    // emoji come in a single size, and huge glyphs don't fit into the atlas. The outline, in pixels too, makes the
    // glyph grow on all sides. Callers have to hold the sprite while they draw it, because unused glyphs are evicted
    // when there are many.
    const Glyph& GlyphFor(std::uint32_t index, float pixels, float outline = 0) const;

    // The HarfBuzz font. Divide its lengths by UnitsPerSize() to get those at font size 1.
    hb_font_t* Shapes() const { return _shapes; }
    float UnitsPerSize() const { return _unitsPerSize; }

private:
    explicit Font(const std::string& path);

    void DropUnusedGlyphs() const;
    Glyph Rasterise(std::uint32_t index, int size, int outline) const;
    Glyph ReadPicture(std::uint32_t index, int outline) const;

    hb_blob_t* _file = nullptr;
    hb_font_t* _shapes = nullptr;
    FT_FaceRec_* _face = nullptr;
    float _pictureSize = 0; // size of the emoji bitmaps, in pixels; 0 for vector fonts
    float _unitsPerSize = 1;
    float _capHeight = 0;
    float _ascent = 0;
    float _descent = 0;
    float _strikeHeight = 0;
    float _strikeThickness = 0;

    mutable std::unordered_map<std::uint64_t, Glyph> _glyphs; // by index, size and outline
    mutable std::size_t _mostGlyphs = 0;                      // cache size at which unused glyphs are evicted
};

} // namespace Platform
