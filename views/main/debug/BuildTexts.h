#pragma once

#include <string>
#include <string_view>

namespace ZUB
{

inline constexpr std::string_view k_version = "0.1";

// The version and build that the game displays.
struct BuildTexts
{
    std::string version; // "Ver. 0.1.512"
    std::string build;   // "nightly commit 1a2b3c", empty for a release

    // manifest is the text of content/build.json, which the build server writes, or empty.
    static BuildTexts From(std::string_view manifest);
    static BuildTexts OfThisGame();
};

// Reads content/build.json; empty for local builds.
std::string BuildManifest();

} // namespace ZUB
