#include "views/avatars/AvatarConfig.h"

#include <array>

namespace ZUB
{
namespace
{

std::string List(const std::vector<std::string>& names)
{
    std::string list;
    for (const std::string& name : names)
        list += (list.empty() ? "" : ",") + name;
    return list.empty() ? "none" : list;
}

const char* Flag(bool isOn) { return isOn ? "true" : "false"; }

} // namespace

AvatarConfig AvatarConfig::Of(AvatarQualityLevel quality, bool hasFaces)
{
    AvatarConfig config;
    if (quality == AvatarQualityLevel::VeryLow)
    {
        config.lod = Detail::Low;
        config.textureAtlas = Atlas::Low;
    }
    else if (quality == AvatarQualityLevel::Low)
    {
        config.lod = Detail::Medium;
        config.textureAtlas = Atlas::Medium;
    }
    if (hasFaces)
        config.morphTargets = {"ARKit"};
    return config;
}

AvatarConfig AvatarConfig::OfDraft()
{
    return {.isTPose = false, .lod = Detail::Medium, .textureAtlas = Atlas::None, .textureSizeLimit = 512};
}

std::string AvatarConfig::Query() const
{
    constexpr std::array k_atlases{"none", "1024", "512", "256"};
    std::string query = std::string("pose=") + (isTPose ? "T" : "A");
    query += "&lod=" + std::to_string(static_cast<int>(lod));
    query += std::string("&textureAtlas=") + k_atlases.at(static_cast<std::size_t>(textureAtlas));
    query += "&textureSizeLimit=" + std::to_string(textureSizeLimit + textureSizeLimit % 2);
    query += "&textureChannels=" + List(textureChannels);
    query += "&morphTargets=" + List(morphTargets);
    query += std::string("&useHands=") + Flag(useHands);
    query += std::string("&useDracoMeshCompression=") + Flag(useDracoCompression);
    query += std::string("&useMeshOptCompression=") + Flag(useMeshOptCompression);
    return query;
}

} // namespace ZUB
