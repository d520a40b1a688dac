#include "platform/text/RichText.h"

#include <hb.h>

#include <algorithm>
#include <charconv>
#include <cstdint>
#include <optional>

namespace Platform
{
namespace
{

constexpr std::size_t k_longestTag = 2000; // bytes; web addresses may be long
constexpr float k_largestSize = 2000;

enum class Kind
{
    Color,
    Size,
    Strike,
    Link
};

struct Tag
{
    Kind kind;
    bool closes = false;
    Color color = {};
    float size = 0;
    std::string_view link = {};
};

bool ReadColor(std::string_view text, Color& color)
{
    std::uint32_t value = 0;
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9) ||
        std::from_chars(text.data() + 1, text.data() + text.size(), value, 16).ptr != text.data() + text.size())
        return false;
    if (text.size() == 7)
        value = value << 8 | 0xFF;
    const auto part = [value](int shift) { return static_cast<float>(value >> shift & 0xFF) / 255; };
    color = {part(24), part(16), part(8), part(0)};
    return true;
}

bool ReadSize(std::string_view text, float& size)
{
    return std::from_chars(text.data(), text.data() + text.size(), size).ptr == text.data() + text.size() && size > 0 &&
           size <= k_largestSize;
}

// Parses the text between < and >. Returns nullopt if it isn't a known tag.
std::optional<Tag> ReadTag(std::string_view text)
{
    for (const auto& [name, kind] :
         {std::pair{"/color", Kind::Color}, {"/size", Kind::Size}, {"/s", Kind::Strike}, {"/link", Kind::Link}})
        if (text == name)
            return Tag{kind, true};
    if (text == "s")
        return Tag{Kind::Strike};

    const std::size_t equals = std::min(text.find('='), text.size());
    const std::string_view name = text.substr(0, equals);
    std::string_view value = text.substr(std::min(equals + 1, text.size()));
    if (value.size() >= 2 && value.starts_with('"') && value.ends_with('"'))
        value = value.substr(1, value.size() - 2);
    Tag tag{};
    if (name == "color" && ReadColor(value, tag.color))
        tag.kind = Kind::Color;
    else if (name == "size" && ReadSize(value, tag.size))
        tag.kind = Kind::Size;
    else if (name == "link" && !value.empty())
        tag = {Kind::Link, false, {}, 0, value};
    else
        return std::nullopt;
    return tag;
}

class Parser
{
public:
    explicit Parser(RichText& text) : _text(text) { _text.styles.emplace_back(); }

    void Read(std::string_view text)
    {
        std::size_t added = 0;
        for (std::size_t start = text.find('<'); start != std::string_view::npos; start = text.find('<', start + 1))
        {
            const std::size_t length = text.substr(start, k_longestTag).find('>');
            if (length == std::string_view::npos)
                continue;
            const std::optional<Tag> tag = ReadTag(text.substr(start + 1, length - 1));
            if (!tag || (tag->closes && !IsOpen(tag->kind)))
                continue;
            Add(text.substr(added, start - added));
            Apply(*tag);
            added = start + length + 1;
            start = added - 1;
        }
        Add(text.substr(added));
    }

    void Add(std::string_view text)
    {
        if (text.empty())
            return;
        if (_text.styles.back() != _style)
            _text.styles.push_back(_style);
        const int style = static_cast<int>(_text.styles.size()) - 1;

        static hb_buffer_t* const decoder = hb_buffer_create();
        hb_buffer_clear_contents(decoder);
        hb_buffer_add_utf8(decoder, text.data(), static_cast<int>(text.size()), 0, -1);
        unsigned int count = 0;
        const hb_glyph_info_t* characters = hb_buffer_get_glyph_infos(decoder, &count);
        for (unsigned int i = 0; i < count; ++i)
            _text.characters.push_back({characters[i].codepoint, style});
    }

private:
    struct Open
    {
        Kind kind;
        RichText::Style former;
    };

    bool IsOpen(Kind kind) const { return std::ranges::find(_open, kind, &Open::kind) != _open.end(); }

    void Apply(const Tag& tag)
    {
        if (!tag.closes)
        {
            _open.push_back({tag.kind, _style});
            if (tag.kind == Kind::Link)
                _text.links.emplace_back(tag.link);
            Set(tag.kind, {tag.color, tag.size, true, static_cast<int>(_text.links.size()) - 1});
            return;
        }
        auto last = _open.end() - 1;
        while (last->kind != tag.kind)
            --last;
        Set(tag.kind, last->former);
        _open.erase(last);
    }

    void Set(Kind kind, const RichText::Style& source)
    {
        switch (kind)
        {
        case Kind::Color:
            _style.color = source.color;
            break;
        case Kind::Size:
            _style.size = source.size;
            break;
        case Kind::Strike:
            _style.isStruck = source.isStruck;
            break;
        case Kind::Link:
            _style.link = source.link;
            break;
        }
    }

    RichText& _text;
    RichText::Style _style;
    std::vector<Open> _open;
};

} // namespace

RichText::RichText(std::string_view text, bool hasTags)
{
    text = text.substr(0, k_longest);
    Parser parser(*this);
    if (hasTags)
        parser.Read(text);
    else
        parser.Add(text);
}

std::string EscapeTags(std::string_view text)
{
    std::string plain;
    for (const char c : text)
    {
        plain += c;
        if (c == '<')
            plain += "\xE2\x81\xA0"; // an invisible word joiner, which breaks up the tag
    }
    return plain;
}

} // namespace Platform
