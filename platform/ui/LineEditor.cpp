#include "platform/ui/LineEditor.h"

#include "platform/text/Graphemes.h"
#include "platform/text/RichText.h"

#include <algorithm>

namespace Platform
{
namespace
{

void AppendUtf8(std::string& text, char32_t code)
{
    const auto add = [&](char32_t lead, int shift) {
        text += static_cast<char>(lead | code >> shift);
        while ((shift -= 6) >= 0)
            text += static_cast<char>(0x80 | (code >> shift & 0x3F));
    };
    if (code < 0x80)
        add(0, 0);
    else if (code < 0x800)
        add(0xC0, 6);
    else if (code < 0x10000)
        add(0xE0, 12);
    else
        add(0xF0, 18);
}

std::string ToUtf8(std::u32string_view text)
{
    std::string result;
    for (const char32_t code : text)
        AppendUtf8(result, code);
    return result;
}

std::u32string ToLine(std::string_view text)
{
    std::u32string line;
    for (const auto& [code, style] : RichText(text, false).characters)
        if (code == '\n' || code == '\t')
            line += U' ';
        else if (code >= 0x20 && (code < 0x7F || code >= 0xA0))
            line += code;
    return line;
}

int Utf16Length(std::u32string_view text)
{
    return static_cast<int>(std::ssize(text) + std::ranges::count_if(text, [](char32_t c) { return c > 0xFFFF; }));
}

} // namespace

std::string LineEditor::Text() const { return ToUtf8(_text); }

void LineEditor::SetText(std::string_view text)
{
    MoveTo(0);
    MoveTo(Length(), true);
    Insert(text);
}

void LineEditor::SetLimit(int length)
{
    _limit = std::clamp(length, 0, k_longest);
    if (Utf16Length(_text) > _limit)
        SetText(Text());
}

int LineEditor::SelectionStart() const { return std::min(_caret, _anchor); }
int LineEditor::SelectionEnd() const { return std::max(_caret, _anchor); }

std::string LineEditor::Selection() const
{
    return ToUtf8(std::u32string_view(_text).substr(
        static_cast<std::size_t>(SelectionStart()), static_cast<std::size_t>(SelectionEnd() - SelectionStart())));
}

void LineEditor::MoveTo(int position, bool selects)
{
    const auto wanted = static_cast<std::size_t>(std::clamp(position, 0, Length()));
    const std::vector<std::size_t> bounds = GraphemeBounds(_text);
    // A position inside a grapheme cluster moves on to the cluster's edge, in the caret's direction.
    const auto bound = std::ranges::lower_bound(bounds, wanted);
    const bool isBack = *bound > wanted && position < _caret;
    _caret = static_cast<int>(isBack ? bound[-1] : *bound);
    if (!selects)
        _anchor = _caret;
}

void LineEditor::Insert(std::string_view text)
{
    const int start = SelectionStart();
    _text.erase(static_cast<std::size_t>(start), static_cast<std::size_t>(SelectionEnd() - start));
    std::u32string line = ToLine(text);
    const std::vector<std::size_t> bounds = GraphemeBounds(line);
    const int room = _limit - Utf16Length(_text);
    const auto fits = [&](std::size_t end) { return Utf16Length(std::u32string_view(line).substr(0, end)) <= room; };
    line.resize(*(std::ranges::partition_point(bounds, fits) - 1));
    _text.insert(static_cast<std::size_t>(start), line);
    MoveTo(start + static_cast<int>(line.size()));
}

void LineEditor::Erase(int step)
{
    if (_caret == _anchor)
        MoveTo(_caret + step, true);
    Insert("");
}

} // namespace Platform
