#pragma once

#include <string>
#include <string_view>

namespace Platform
{

// A line of text that is being written, with its caret and what is selected. Positions count characters, which are code
// points; texts are UTF-8.
class LineEditor
{
public:
    static constexpr int k_longest = 1000;

    std::string Text() const;
    int Length() const { return static_cast<int>(_text.size()); }
    void SetText(std::string_view text); // and the caret behind it
    void SetLimit(int length);

    int Caret() const { return _caret; }
    // Between the two, in order. Nothing is selected if they are equal.
    int SelectionStart() const;
    int SelectionEnd() const;
    std::string Selection() const;

    void MoveTo(int position, bool selects = false);
    // Replaces what is selected. Line ends become spaces, other control characters and what is beyond the limit are
    // left out.
    void Insert(std::string_view text);
    // What is selected, or else a character before the caret or after it.
    void EraseBefore() { Erase(-1); }
    void EraseAfter() { Erase(1); }

private:
    void Erase(int step);

    std::u32string _text;
    int _caret = 0;
    int _anchor = 0; // the selection's other end
    int _limit = k_longest;
};

} // namespace Platform
