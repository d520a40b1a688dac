#include "views/main/debug/BuildTexts.h"

#include "platform/base/File.h"

#include <nlohmann/json.hpp>

#include <filesystem>
#include <optional>

namespace ZUB
{

BuildTexts BuildTexts::From(std::string_view manifest, std::string_view localManifest)
{
    auto json = nlohmann::json::parse(manifest, nullptr, false);
    if (!json.is_object())
        json = nlohmann::json::parse(localManifest);
    const auto find = [&](const char* key) -> std::optional<std::string> {
        const auto found = json.find(key);
        if (found == json.end())
            return {};
        return found->is_string() ? found->get<std::string>() : found->dump();
    };

    BuildTexts texts{std::string(k_version), ""};
    if (const auto number = find("buildNumber"))
        texts.version += "." + *number;
    const auto target = find("cloudBuildTargetName");
    const auto commit = find("scmCommitId");
    if (target && commit && target->find("release") == std::string::npos)
        texts.build = *target + " commit " + *commit;
    return texts;
}

BuildTexts BuildTexts::OfThisGame(std::string_view localManifest)
{
    constexpr const char* k_manifest = "content/build.json";
    return From(std::filesystem::exists(k_manifest) ? Platform::ReadFile(k_manifest) : "", localManifest);
}

} // namespace ZUB
