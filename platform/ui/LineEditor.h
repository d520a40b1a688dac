#pragma once

#include <string>
#include <string_view>

namespace Platform
{

// The state of a single-line text input: text, caret and selection. Positions count code points; texts are UTF-8.
class LineEditor
{
public:
    static constexpr int k_longest = 1000;

    std::string Text() const;
    int Length() const { return static_cast<int>(_text.size()); }
    void SetText(std::string_view text); // also moves the caret to the end
    void SetLimit(int length);           // in UTF-16 code units, as names are measured: most emoji take two

    int Caret() const { return _caret; }
    // The ends of the selection, in order. Nothing is selected if they are equal.
    int SelectionStart() const;
    int SelectionEnd() const;
    std::string Selection() const;

    void MoveTo(int position, bool selects = false);
    // Replaces the selection. Line ends become spaces; other control characters, and whatever exceeds the limit, are
    // left out.
    void Insert(std::string_view text);
    // Erases the selection. Without one, erases the character before or after the caret.
    void EraseBefore() { Erase(-1); }
    void EraseAfter() { Erase(1); }

private:
    void Erase(int step);

    std::u32string _text;
    int _caret = 0;
    int _anchor = 0; // the end of the selection that is not the caret
    int _limit = k_longest;
};

} // namespace Platform
