#pragma once

#include "player/settings/QualityLevels.h"

#include <string>
#include <vector>

namespace ZUB
{

// The options with which the avatar service generates a model. The enums are the levels that its API offers.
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

    bool isTPose = true; // otherwise an A-pose
    Detail lod = Detail::High;
    Atlas textureAtlas = Atlas::High;
    int textureSizeLimit = 1024; // pixels
    std::vector<std::string> textureChannels;
    std::vector<std::string> morphTargets; // names of morph target sets
    bool useHands = true;
    bool useDracoCompression = false;
    bool useMeshOptCompression = false;

    static AvatarConfig Of(AvatarQualityLevel quality, bool hasFaces);
    // For the avatar editor, where speed matters more than quality.
    static AvatarConfig OfDraft();

    std::string Query() const; // "pose=T&lod=0…"
};

} // namespace ZUB
