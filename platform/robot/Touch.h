#pragma once

#include "platform/base/Vector2.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Platform
{

// A tap or drag with one finger. Positions are in pixels from the upper left corner, as in a screenshot.
struct Touch
{
    Vector2 from;
    Vector2 to;          // where the finger is lifted; differs from `from` in a drag
    double seconds = 0;  // how long the finger is held before it is lifted
    bool isKept = false; // the finger is never lifted

    friend bool operator==(const Touch&, const Touch&) = default;
};

// "540,300" taps, "100,900-100,200" drags; "540,300 1.5s" holds for 1.5 seconds, "540,300 kept" until the end.
// std::nullopt for anything else.
std::optional<Touch> ParseTouch(std::string_view text);

// Splits the text at its semicolons, except for those within quotation marks.
std::vector<std::string> SplitSteps(std::string_view text);

} // namespace Platform
