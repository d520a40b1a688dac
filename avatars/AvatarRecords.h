// The records that the client and the avatar service exchange.
#pragma once

#include "framework/screens/AvatarProperties.h"

#include <string>
#include <string_view>
#include <vector>

namespace Platform
{
class JsonReader;
}

namespace ZUB
{

// The body type of every avatar in the game.
inline constexpr BodyType k_bodyType = BodyType::FullBody;

std::string_view TextOf(BodyType type);     // such as "fullbody"
std::string_view TextOf(OutfitGender type); // such as "masculine"
std::string_view TextOf(AssetType type);    // such as "hairStyle"
std::string_view ColorOf(AssetType type);   // "hair" for HairColor; empty for other types
// Return None for an unknown text.
BodyType BodyTypeOf(std::string_view text);
OutfitGender OutfitGenderOf(std::string_view text);
AssetType AssetTypeOf(std::string_view text);

struct UserAvatarResponse
{
    std::string id;
    std::string partner;
    BodyType bodyType = BodyType::None;
};

struct AvatarTemplateData
{
    std::string id;
    std::string imageUrl;
    OutfitGender gender = OutfitGender::None;
    std::string usageType;
};

struct AssetColor
{
    std::string id;
    AssetType assetType = AssetType::None;
    std::string hexColor;
};

struct PartnerAsset
{
    std::string id;
    AssetType assetType = AssetType::None;
    OutfitGender gender = OutfitGender::None;
    std::string imageUrl;
    std::vector<std::string> lockedCategories;
    bool isLocked = false;
};

// The colours that the service offers, by kind. List() returns them in this order.
struct AvatarColors
{
    std::vector<std::string> skin;
    std::vector<std::string> eyebrow;
    std::vector<std::string> beard;
    std::vector<std::string> hair;

    std::vector<AssetColor> List() const;
};

void Read(Platform::JsonReader& json, UserAvatarResponse& avatar);
void Read(Platform::JsonReader& json, AvatarTemplateData& avatarTemplate);
void Read(Platform::JsonReader& json, AvatarProperties& properties);
void Read(Platform::JsonReader& json, PartnerAsset& asset);
void Read(Platform::JsonReader& json, AvatarColors& colors);

// The body of a request that creates or changes an avatar: {"data": …}, without empty members.
std::string BodyOf(const AvatarProperties& properties);

} // namespace ZUB
