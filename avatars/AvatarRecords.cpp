#include "avatars/AvatarRecords.h"

#include "platform/base/JsonReader.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <array>

namespace ZUB
{
namespace
{

// Indexed by the enums' values.
constexpr std::array<std::string_view, 4> k_bodyTypes{"", "fullbody", "halfbody", "fullbody-xr"};
constexpr std::array<std::string_view, 4> k_genders{"", "masculine", "feminine", "neutral"};
constexpr std::array<std::string_view, 25> k_assetTypes{
    "",          "skinColor", "beardStyle", "eyeColor",     "eyeShape",   "eyebrowStyle", "faceMask",
    "faceShape", "glasses",   "hairStyle",  "facewear",     "headwear",   "lipShape",     "noseShape",
    "outfit",    "shirt",     "hairColor",  "eyebrowColor", "beardColor", "bottom",       "top",
    "footwear",  "template",  "bodyShape",  "costume"};

template <typename Enum, std::size_t Count>
Enum Find(const std::array<std::string_view, Count>& names, std::string_view text)
{
    const auto found = std::ranges::find(names, text);
    return static_cast<Enum>(found == names.end() ? 0 : found - names.begin());
}

template <typename Enum>
void ReadName(Platform::JsonReader& json, const char* name, Enum& target, Enum (*find)(std::string_view))
{
    std::string text;
    json.Field(name, text);
    target = find(text);
}

} // namespace

std::string_view TextOf(BodyType type) { return k_bodyTypes.at(static_cast<std::size_t>(type)); }
std::string_view TextOf(OutfitGender type) { return k_genders.at(static_cast<std::size_t>(type)); }
std::string_view TextOf(AssetType type) { return k_assetTypes.at(static_cast<std::size_t>(type)); }
BodyType BodyTypeOf(std::string_view text) { return Find<BodyType>(k_bodyTypes, text); }
OutfitGender OutfitGenderOf(std::string_view text) { return Find<OutfitGender>(k_genders, text); }
AssetType AssetTypeOf(std::string_view text) { return Find<AssetType>(k_assetTypes, text); }

std::string_view ColorOf(AssetType type)
{
    switch (type)
    {
    case AssetType::SkinColor:
        return "skin";
    case AssetType::HairColor:
        return "hair";
    case AssetType::EyebrowColor:
        return "eyebrow";
    case AssetType::BeardColor:
        return "beard";
    default:
        return "";
    }
}

std::vector<AssetColor> AvatarColors::List() const
{
    std::vector<AssetColor> list;
    const auto add = [&list](AssetType type, const std::vector<std::string>& colors) {
        for (std::size_t i = 0; i < colors.size(); i++)
            list.push_back({std::to_string(i), type, colors[i]});
    };
    add(AssetType::SkinColor, skin);
    add(AssetType::EyebrowColor, eyebrow);
    add(AssetType::BeardColor, beard);
    add(AssetType::HairColor, hair);
    return list;
}

void Read(Platform::JsonReader& json, UserAvatarResponse& avatar)
{
    struct Details
    {
        BodyType bodyType = BodyType::None;
    } details;
    json.IgnoreOtherFields();
    json.Required("id", avatar.id);
    json.Field("partner", avatar.partner);
    json.Field("data", details, [](Platform::JsonReader& inner, Details& target) {
        inner.IgnoreOtherFields();
        ReadName(inner, "bodyType", target.bodyType, BodyTypeOf);
    });
    avatar.bodyType = details.bodyType;
}

void Read(Platform::JsonReader& json, AvatarTemplateData& avatarTemplate)
{
    json.IgnoreOtherFields();
    json.Required("id", avatarTemplate.id);
    json.Field("imageUrl", avatarTemplate.imageUrl);
    ReadName(json, "gender", avatarTemplate.gender, OutfitGenderOf);
    json.Field("usageType", avatarTemplate.usageType);
}

void Read(Platform::JsonReader& json, AvatarProperties& properties)
{
    json.IgnoreOtherFields();
    json.Field("id", properties.id);
    json.Field("partner", properties.partner);
    ReadName(json, "gender", properties.gender, OutfitGenderOf);
    ReadName(json, "bodyType", properties.bodyType, BodyTypeOf);
    std::map<std::string, std::string> assets;
    json.Field("assets", assets);
    for (const auto& [type, id] : assets)
        if (const AssetType known = AssetTypeOf(type); known != AssetType::None)
            properties.assets[known] = id;
    json.Field("isDraft", properties.isDraft);
}

void Read(Platform::JsonReader& json, PartnerAsset& asset)
{
    json.IgnoreOtherFields();
    json.Required("id", asset.id);
    ReadName(json, "type", asset.assetType, AssetTypeOf);
    ReadName(json, "gender", asset.gender, OutfitGenderOf);
    json.Field("iconUrl", asset.imageUrl);
    json.Field("lockedCategories", asset.lockedCategories);
    json.Field("locked", asset.isLocked);
}

void Read(Platform::JsonReader& json, AvatarColors& colors)
{
    json.IgnoreOtherFields();
    json.Field("skin", colors.skin);
    json.Field("eyebrow", colors.eyebrow);
    json.Field("beard", colors.beard);
    json.Field("hair", colors.hair);
}

std::string BodyOf(const AvatarProperties& properties)
{
    nlohmann::ordered_json data = nlohmann::ordered_json::object();
    const auto add = [&data](const char* name, std::string_view value) {
        if (!value.empty())
            data[name] = value;
    };
    add("id", properties.id);
    add("partner", properties.partner);
    add("gender", TextOf(properties.gender));
    add("bodyType", TextOf(properties.bodyType));
    for (const auto& [type, id] : properties.assets)
        data["assets"][std::string(TextOf(type))] = id.value_or("");
    if (properties.isDraft)
        data["isDraft"] = true;
    if (properties.base64Image.empty())
        return nlohmann::ordered_json{{"data", std::move(data)}}.dump(2);
    // The photo is inserted without escaping: it has a million characters, and checking each would delay a frame.
    data["base64Image"] = "";
    std::string text = nlohmann::ordered_json{{"data", std::move(data)}}.dump(2);
    return text.insert(text.rfind('"'), properties.base64Image);
}

} // namespace ZUB
