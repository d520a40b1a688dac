#pragma once

#include <string>
#include <string_view>

namespace ZUB
{

inline constexpr std::string_view k_version = "0.1";

// The version and build that the settings and the debug menu display.
struct BuildTexts
{
    std::string version; // such as "0.1.512"
    std::string build;   // such as "nightly commit 1a2b3c"; empty for releases

    // `manifest` is the text of content/build.json. If it isn't a JSON object, `localManifest` takes its place, so that
    // the settings can name local builds.
    static BuildTexts From(std::string_view manifest, std::string_view localManifest);
    // Reads content/build.json, which only the build server writes.
    static BuildTexts OfThisGame(std::string_view localManifest = "{}");
};

} // namespace ZUB
