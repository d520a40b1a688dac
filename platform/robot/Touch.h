#pragma once

#include "platform/base/Vector2.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Platform
{

// What one finger does. In pixels from the upper left corner, as in a picture of the screen.
struct Touch
{
    Vector2 from;
    Vector2 to;          // elsewhere for a drag
    double seconds = 0;  // held before it is lifted
    bool isKept = false; // is never lifted

    friend bool operator==(const Touch&, const Touch&) = default;
};

// "540,300" taps, "100,900-100,200" drags; "540,300 1.5s" holds still for that long, "540,300 kept" to the end.
// std::nullopt for anything else.
std::optional<Touch> ParseTouch(std::string_view text);

// Steps are separated by semicolons. Those within quotation marks belong to their step.
std::vector<std::string> SplitSteps(std::string_view text);

} // namespace Platform
