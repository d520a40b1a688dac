#include "platform/text/Graphemes.h"

#include <hb.h>

namespace Platform
{
namespace
{

// HarfBuzz needs a font to find grapheme clusters, but any will do, so it gets an empty one.
std::vector<std::size_t> BoundsIn(hb_buffer_t* buffer, std::size_t length)
{
    static hb_font_t* const font = hb_font_create(hb_face_create(hb_blob_get_empty(), 0));
    hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_buffer_set_script(buffer, HB_SCRIPT_COMMON);
    hb_shape(font, buffer, nullptr, 0);

    std::vector<std::size_t> bounds;
    unsigned int count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    for (unsigned int i = 0; i < count; ++i)
        if (bounds.empty() || bounds.back() != glyphs[i].cluster)
            bounds.push_back(glyphs[i].cluster);
    bounds.push_back(length);
    return bounds;
}

hb_buffer_t* EmptyBuffer()
{
    static hb_buffer_t* const buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    hb_buffer_set_flags(buffer, HB_BUFFER_FLAG_PRESERVE_DEFAULT_IGNORABLES);
    return buffer;
}

} // namespace

std::vector<std::size_t> GraphemeBounds(std::string_view text)
{
    hb_buffer_t* buffer = EmptyBuffer();
    hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), 0, -1);
    return BoundsIn(buffer, text.size());
}

std::vector<std::size_t> GraphemeBounds(std::u32string_view text)
{
    hb_buffer_t* buffer = EmptyBuffer();
    for (std::size_t i = 0; i < text.size(); ++i)
        hb_buffer_add(buffer, text[i], static_cast<unsigned int>(i));
    return BoundsIn(buffer, text.size());
}

} // namespace Platform
