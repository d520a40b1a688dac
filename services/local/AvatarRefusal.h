#pragma once

#include <stdexcept>
#include <string>

namespace ZUB
{

// Thrown when the local avatar service refuses a request.
struct AvatarRefusal final : std::runtime_error
{
    AvatarRefusal(int status, const std::string& text) : std::runtime_error(text), status(status) {}

    int status; // HTTP status
};

inline void RefuseUnless(bool isFine, int status, const char* text)
{
    if (!isFine)
        throw AvatarRefusal(status, text);
}

} // namespace ZUB
