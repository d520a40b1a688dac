#pragma once

#include "platform/base/Vector2.h"

#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

namespace Gallery
{

// What the caller did wrong, in one line.
class UsageError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// A tap, or a drag when it ends elsewhere. In pixels from the picture's upper left corner.
struct Touch
{
    Platform::Vector2 from;
    Platform::Vector2 to;

    friend bool operator==(const Touch&, const Touch&) = default;
};

struct Arguments
{
    std::string page; // the first one unless named
    int width = 720;
    int height = 1280;
    std::optional<int> frames; // none: until the window is closed
    std::string screenshot;
    std::vector<Touch> touches;
    bool wantsList = false;
    bool wantsHelp = false;
};

extern const char* const k_help;

// Throws UsageError. Whether there is such a page is not known here.
Arguments ParseArguments(const std::vector<std::string>& arguments);

} // namespace Gallery
