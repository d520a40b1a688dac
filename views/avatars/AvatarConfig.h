#pragma once

#include "player/settings/QualityLevels.h"

#include <string>
#include <vector>

namespace ZUB
{

// How the service is to make a model. Levels are those of its interface.
struct AvatarConfig
{
    enum class Detail
    {
        High,
        Medium,
        Low
    };
    enum class Atlas
    {
        None,
        High,
        Medium,
        Low
    };

    bool isTPose = true; // else the arms hang
    Detail lod = Detail::High;
    Atlas textureAtlas = Atlas::High;
    int textureSizeLimit = 1024; // pixels
    std::vector<std::string> textureChannels;
    std::vector<std::string> morphTargets; // names of sets
    bool useHands = true;
    bool useDracoCompression = false;
    bool useMeshOptCompression = false;

    static AvatarConfig Of(AvatarQualityLevel quality, bool hasFaces);
    // While the player works on it, speed counts.
    static AvatarConfig OfDraft();

    std::string Query() const; // "pose=T&lod=0…"
};

} // namespace ZUB
