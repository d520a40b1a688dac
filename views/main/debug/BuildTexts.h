#pragma once

#include <string>
#include <string_view>

namespace ZUB
{

inline constexpr std::string_view k_version = "0.1";

// Which game this is.
struct BuildTexts
{
    std::string version; // "Ver. 0.1.512"
    std::string build;   // "nightly commit 1a2b3c", nothing for a release

    // The manifest is what the build machine leaves beside the content: JSON, or nothing.
    static BuildTexts From(std::string_view manifest);
    static BuildTexts OfThisGame();
};

// Empty where no build machine was at work.
std::string BuildManifest();

} // namespace ZUB
