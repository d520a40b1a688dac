#pragma once

#include <stdexcept>
#include <string>

namespace ZUB
{

// Why the avatar service on this machine doesn't do what it is asked for.
struct AvatarRefusal final : std::runtime_error
{
    AvatarRefusal(int status, const std::string& text) : std::runtime_error(text), status(status) {}

    int status; // as web servers have them
};

inline void RefuseUnless(bool isFine, int status, const char* text)
{
    if (!isFine)
        throw AvatarRefusal(status, text);
}

} // namespace ZUB
