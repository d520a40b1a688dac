#include "views/main/debug/BuildTexts.h"

#include "platform/base/File.h"

#include <nlohmann/json.hpp>

#include <filesystem>

namespace ZUB
{

BuildTexts BuildTexts::From(std::string_view manifest)
{
    BuildTexts texts{"Ver. " + std::string(k_version), ""};
    const auto json = nlohmann::json::parse(manifest, nullptr, false);
    if (!json.is_object())
        return texts;
    const auto find = [&](const char* key) -> std::string {
        const auto found = json.find(key);
        return found == json.end() ? "" : found->is_string() ? found->get<std::string>() : found->dump();
    };
    if (const std::string number = find("buildNumber"); !number.empty())
        texts.version += "." + number;
    const std::string target = find("cloudBuildTargetName");
    const std::string commit = find("scmCommitId");
    if (!target.empty() && !commit.empty() && target.find("release") == std::string::npos)
        texts.build = target + " commit " + commit;
    return texts;
}

BuildTexts BuildTexts::OfThisGame() { return From(BuildManifest()); }

std::string BuildManifest()
{
    constexpr const char* k_manifest = "content/build.json";
    return std::filesystem::exists(k_manifest) ? Platform::ReadFile(k_manifest) : "";
}

} // namespace ZUB
