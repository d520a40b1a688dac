#include "platform/text/Font.h"

#include "platform/pictures/Atlas.h"
#include "platform/pixels/Pixels.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include <hb-ot.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

namespace Platform
{
namespace
{

constexpr std::size_t k_keptGlyphs = 2000;
constexpr std::size_t k_keptPictures = 100; // emoji bitmaps in the cache, of 80 KB each
constexpr float k_largestGlyph = 500;       // pixels: it has to fit into the atlas
constexpr float k_thickestOutline = 100;
constexpr float k_steps = 64; // FreeType's sizes are in 1/64 pixel

FT_Library Library()
{
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made) != 0)
            throw std::runtime_error("FreeType can't be started");
        return made;
    }();
    return library;
}

FT_Stroker StrokerFor(int width)
{
    static const FT_Stroker stroker = [] {
        FT_Stroker made = nullptr;
        if (FT_Stroker_New(Library(), &made) != 0)
            throw std::runtime_error("FreeType can't draw outlines");
        return made;
    }();
    FT_Stroker_Set(stroker, width, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_MITER_FIXED, 2 << 16);
    return stroker;
}

Pixels ToPixels(const FT_Bitmap& picture)
{
    Pixels pixels{static_cast<int>(picture.width), static_cast<int>(picture.rows), {}};
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x)
        {
            const std::uint8_t* from = picture.buffer + y * picture.pitch + 4 * x; // BGRA, premultiplied
            for (const int channel : {2, 1, 0})
                pixels.rgba.push_back(static_cast<std::uint8_t>(from[channel] * 255 / std::max<int>(from[3], 1)));
            pixels.rgba.push_back(from[3]);
        }
    return pixels;
}

// The outline of an emoji: a white shape that is larger than the emoji by `distance` on all sides.
Pixels Around(const Pixels& picture, float distance)
{
    const int rim = static_cast<int>(std::ceil(distance)) + 1;
    Pixels around{picture.width + 2 * rim, picture.height + 2 * rim, {}};
    around.rgba.resize(std::size_t{4} * around.width * around.height, 255);

    // A distance transform, with squared distances to the picture: first within each column, then across nearby
    // columns.
    std::vector<int> columns(std::size_t{1} * picture.width * around.height, 1'000'000);
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x)
            if (picture.rgba[std::size_t{4} * (y * picture.width + x) + 3] >= 128)
                for (int step = -rim; step <= rim; ++step)
                {
                    int& nearest = columns[(y + rim + step) * picture.width + x];
                    nearest = std::min(nearest, step * step);
                }
    for (int y = 0; y < around.height; ++y)
        for (int x = 0; x < around.width; ++x)
        {
            int nearest = 1'000'000;
            for (int column = std::max(x - 2 * rim, 0); column <= std::min(x, picture.width - 1); ++column)
            {
                const int aside = x - rim - column;
                nearest = std::min(nearest, columns[y * picture.width + column] + aside * aside);
            }
            const float beyond = distance - std::sqrt(static_cast<float>(nearest));
            around.rgba[std::size_t{4} * (y * around.width + x) + 3] =
                static_cast<std::uint8_t>(255 * std::clamp(beyond + 0.5F, 0.0F, 1.0F));
        }
    return around;
}

} // namespace

std::shared_ptr<const Font> Font::Load(const std::string& path)
{
    static std::map<std::string, std::weak_ptr<const Font>> fonts;
    std::weak_ptr<const Font>& known = fonts[path];
    std::shared_ptr<const Font> font = known.lock();
    if (!font)
        known = font = std::shared_ptr<const Font>(new Font(path));
    return font;
}

Font::Font(const std::string& path)
{
    _file = hb_blob_create_from_file(path.c_str());
    unsigned int length = 0;
    const char* bytes = hb_blob_get_data(_file, &length);
    if (FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(bytes), length, 0, &_face) != 0 ||
        (!FT_IS_SCALABLE(_face) && FT_Select_Size(_face, 0) != 0))
    {
        FT_Done_Face(_face);
        hb_blob_destroy(_file);
        throw std::runtime_error(path + ": not a font");
    }

    hb_face_t* face = hb_face_create(_file, 0);
    _shapes = hb_font_create(face);
    _unitsPerSize = static_cast<float>(hb_face_get_upem(face));
    hb_face_destroy(face);
    _pictureSize = FT_IS_SCALABLE(_face) ? 0 : _face->size->metrics.y_ppem;

    const auto metric = [this](hb_ot_metrics_tag_t tag) {
        hb_position_t value = 0;
        hb_ot_metrics_get_position_with_fallback(_shapes, tag, &value);
        return static_cast<float>(value) / _unitsPerSize;
    };
    const float height = metric(HB_OT_METRICS_TAG_HORIZONTAL_ASCENDER) - metric(HB_OT_METRICS_TAG_HORIZONTAL_DESCENDER);
    _capHeight = metric(HB_OT_METRICS_TAG_CAP_HEIGHT);
    _ascent = (_capHeight + height) / 2;
    _descent = height - _ascent;
    if (HasPictures())
        _capHeight *= 0.85F; // emoji are drawn larger, because they look smaller than letters
    _strikeThickness = metric(HB_OT_METRICS_TAG_STRIKEOUT_SIZE);
    _strikeHeight = metric(HB_OT_METRICS_TAG_STRIKEOUT_OFFSET) - _strikeThickness;
}

Font::~Font()
{
    hb_font_destroy(_shapes);
    FT_Done_Face(_face);
    hb_blob_destroy(_file);
}

bool Font::Has(char32_t character) const
{
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(_shapes, character, &glyph) != 0;
}

const Font::Glyph& Font::GlyphFor(std::uint32_t index, float pixels, float outline) const
{
    pixels = std::max(pixels, 1.0F);
    const float drawn = HasPictures() ? _pictureSize : std::min(pixels, k_largestGlyph);
    const int size = static_cast<int>(std::lround(drawn * k_steps));
    // Glyphs of a huge text are rasterised smaller and scaled up, and so are their outlines.
    const float width = std::min(outline * drawn / pixels, k_thickestOutline);
    const int stroke = static_cast<int>(std::lround(width * k_steps));
    const std::uint64_t key = static_cast<std::uint64_t>(index) << 32 | static_cast<std::uint64_t>(size) << 16 |
                              static_cast<std::uint64_t>(stroke);
    if (const auto known = _glyphs.find(key); known != _glyphs.end())
        return known->second;

    if (_glyphs.size() >= _mostGlyphs)
        DropUnusedGlyphs();
    Glyph glyph = Rasterise(index, size, stroke);
    // A text is drawn from the shared atlas alone. If that is full, unused glyphs are evicted to make room.
    const auto isElsewhere = [&] { return glyph.sprite && glyph.sprite->texture != Atlas::Shared().GetTexture(); };
    if (isElsewhere())
    {
        DropUnusedGlyphs();
        glyph = Rasterise(index, size, stroke);
    }
    return _glyphs[key] = isElsewhere() ? Glyph() : glyph;
}

void Font::DropUnusedGlyphs() const
{
    std::erase_if(_glyphs, [](const auto& entry) { return entry.second.sprite.use_count() <= 1; });
    _mostGlyphs = std::max(HasPictures() ? k_keptPictures : k_keptGlyphs, 2 * _glyphs.size());
}

Font::Glyph Font::Rasterise(std::uint32_t index, int size, int outline) const
{
    if (HasPictures())
        return ReadPicture(index, outline);
    // A glyph that can't be rasterised is left empty, so that the rest of the text is still shown.
    if (FT_Set_Char_Size(_face, size, size, 72, 72) != 0 ||
        FT_Load_Glyph(_face, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0)
        return {};
    FT_Glyph loaded = nullptr;
    if (FT_Get_Glyph(_face->glyph, &loaded) != 0)
        return {};
    if ((outline > 0 && FT_Glyph_StrokeBorder(&loaded, StrokerFor(outline), 0, 1) != 0) ||
        FT_Glyph_To_Bitmap(&loaded, FT_RENDER_MODE_NORMAL, nullptr, 1) != 0)
    {
        FT_Done_Glyph(loaded);
        return {};
    }
    const std::unique_ptr<FT_GlyphRec_, decltype(&FT_Done_Glyph)> glyph(loaded, FT_Done_Glyph);
    const auto* const image = reinterpret_cast<FT_BitmapGlyph>(loaded);
    const FT_Bitmap& coverage = image->bitmap;
    if (coverage.width == 0 || coverage.rows == 0)
        return {};

    // Adds a transparent rim, so that edges stay smooth if the glyph isn't aligned to the screen's pixels.
    Pixels pixels{static_cast<int>(coverage.width) + 2, static_cast<int>(coverage.rows) + 2, {}};
    pixels.rgba.resize(std::size_t{4} * pixels.width * pixels.height, 255);
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x)
        {
            const bool isRim = x == 0 || y == 0 || x == pixels.width - 1 || y == pixels.height - 1;
            pixels.rgba[std::size_t{4} * (y * pixels.width + x) + 3] =
                isRim ? 0 : coverage.buffer[(y - 1) * coverage.pitch + x - 1];
        }
    return {
        Atlas::Shared().Add(pixels),
        {static_cast<float>(image->left - 1), static_cast<float>(image->top + 1 - pixels.height)},
        static_cast<float>(size) / k_steps};
}

Font::Glyph Font::ReadPicture(std::uint32_t index, int outline) const
{
    if (FT_Load_Glyph(_face, index, FT_LOAD_COLOR) != 0 || _face->glyph->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA)
        return {};
    const Pixels picture = ToPixels(_face->glyph->bitmap);
    const Pixels pixels = outline > 0 ? Around(picture, static_cast<float>(outline) / k_steps) : picture;
    // Centres the emoji vertically on the line, like capitals.
    const float middle = _capHeight * _pictureSize / 2;
    return {
        Atlas::Shared().Add(pixels),
        {static_cast<float>(_face->glyph->bitmap_left + (picture.width - pixels.width) / 2),
         middle - static_cast<float>(pixels.height) / 2},
        _pictureSize};
}

} // namespace Platform
