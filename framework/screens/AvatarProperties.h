#pragma once

#include "framework/messaging/AssetType.h"

#include <map>
#include <optional>
#include <string>

namespace ZUB
{

enum class OutfitGender
{
    None,
    Masculine,
    Feminine,
    Neutral,
};

enum class BodyType
{
    None,
    FullBody,
    HalfBody,
    FullBodyXR,
};

// The avatar service's record of one avatar.
struct AvatarProperties
{
    std::string id;
    std::string partner;
    OutfitGender gender = OutfitGender::None;
    ZUB::BodyType bodyType = ZUB::BodyType::None;
    std::map<AssetType, std::optional<std::string>> assets; // chosen ids; an empty id removes the piece
    std::string base64Image;                                // a photo to make the avatar from
    bool isDraft = false;                                   // holds changes that aren't saved

    friend bool operator==(const AvatarProperties&, const AvatarProperties&) = default;
};

} // namespace ZUB
