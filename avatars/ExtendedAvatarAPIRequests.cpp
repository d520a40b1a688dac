#include "avatars/ExtendedAvatarAPIRequests.h"

#include "avatars/AvatarAuthentication.h"
#include "avatars/DataAnswer.h"
#include "services/AvatarAddresses.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace ZUB
{
namespace
{

using Platform::Task;
using Json = nlohmann::ordered_json;

const std::string& V1()
{
    static const std::string s_address = std::string(k_avatarApiEndpoint) + "v1/avatars";
    return s_address;
}
const std::string& V2()
{
    static const std::string s_address = std::string(k_avatarApiEndpoint) + "v2/avatars";
    return s_address;
}

// Throws for a malformed id, because ids go into URLs unescaped.
std::string Checked(const std::string& id)
{
    if (id.empty())
        throw std::invalid_argument("Avatar ID is null or empty. Please provide a valid avatar ID.");
    if (!IsAvatarId(id))
        throw std::invalid_argument("The avatar's id has characters that no id has");
    return id;
}

std::string Preview(bool isPreview) { return isPreview ? "preview=true" : ""; }

} // namespace

Task<std::string> ExtendedAvatarAPIRequests::Send(const char* method, std::string address, std::string body) const
{
    return _authentication.Send({.method = method, .address = std::move(address), .body = std::move(body)}, _token);
}

template <typename T>
Task<T> ExtendedAvatarAPIRequests::Ask(const char* method, std::string address, std::string body) const
{
    const std::string answer = co_await Send(method, address, std::move(body));
    co_return ReadData<T>(answer, address);
}

Task<std::vector<UserAvatarResponse>> ExtendedAvatarAPIRequests::GetUserAvatars(std::string userId) const
{
    auto avatars = co_await Ask<std::vector<UserAvatarResponse>>(
        "GET", V1() + "/?userId=" + userId + "&select=id,partner,data.bodyType");
    std::erase_if(avatars, [](const UserAvatarResponse& avatar) { return avatar.bodyType != k_bodyType; });
    co_return avatars;
}

Task<std::vector<PartnerAsset>> ExtendedAvatarAPIRequests::GetPartnerAssets(OutfitGender gender) const
{
    return Ask<std::vector<PartnerAsset>>(
        "GET", std::string(k_avatarApiEndpoint) + "v1/assets?gender=" + std::string(TextOf(gender)));
}

Task<std::vector<AvatarTemplateData>> ExtendedAvatarAPIRequests::GetAvatarTemplates() const
{
    return Ask<std::vector<AvatarTemplateData>>("GET", V2() + "/templates?bodyType=" + std::string(TextOf(k_bodyType)));
}

Task<AvatarProperties>
ExtendedAvatarAPIRequests::CreateFromTemplateAvatar(std::string templateId, std::string partner) const
{
    return Ask<AvatarProperties>(
        "POST", V2() + "/templates/" + templateId,
        Json{{"data", {{"partner", partner}, {"bodyType", TextOf(k_bodyType)}}}}.dump());
}

Task<AvatarProperties> ExtendedAvatarAPIRequests::CreateNewAvatar(AvatarProperties properties) const
{
    return Ask<AvatarProperties>("POST", V2(), BodyOf(properties));
}

Task<std::vector<AssetColor>> ExtendedAvatarAPIRequests::GetAvatarColors(std::string avatarId, AssetType type) const
{
    const std::string_view color = ColorOf(type);
    const std::string types(color.empty() ? "skin,beard,hair,eyebrow" : color);
    const auto colors = co_await Ask<AvatarColors>("GET", V2() + "/" + Checked(avatarId) + "/colors?type=" + types);
    co_return colors.List();
}

Task<AvatarProperties> ExtendedAvatarAPIRequests::GetAvatarMetadata(std::string avatarId, bool isDraft) const
{
    return GetAvatarProperties(std::move(avatarId), isDraft);
}

Task<AvatarProperties> ExtendedAvatarAPIRequests::GetAvatarProperties(std::string avatarId, bool isPreview) const
{
    co_return co_await Ask<AvatarProperties>("GET", V2() + "/" + Checked(avatarId) + ".json?" + Preview(isPreview));
}

Task<std::string>
ExtendedAvatarAPIRequests::GetAvatar(std::string avatarId, bool isPreview, std::string parameters) const
{
    co_return co_await Send(
        "GET",
        V2() + "/" + Checked(avatarId) + ".glb?" + parameters + (parameters.empty() ? "" : "&") + Preview(isPreview));
}

Task<AvatarProperties> ExtendedAvatarAPIRequests::UpdateAvatar(std::string avatarId, AvatarProperties properties) const
{
    co_return co_await Ask<AvatarProperties>(
        "PATCH", V2() + "/" + Checked(avatarId) + "?responseType=json", BodyOf(properties));
}

Task<> ExtendedAvatarAPIRequests::PrecompileAvatar(
    std::string avatarId, std::map<std::string, std::vector<std::string>> data, std::string parameters) const
{
    co_await Send(
        "POST", V2() + "/" + Checked(avatarId) + "/precompile?" + parameters, Json{{"data", std::move(data)}}.dump());
}

Task<AvatarProperties> ExtendedAvatarAPIRequests::SaveAvatar(std::string avatarId) const
{
    co_return co_await Ask<AvatarProperties>("PUT", V2() + "/" + Checked(avatarId));
}

Task<> ExtendedAvatarAPIRequests::DeleteAvatar(std::string avatarId, bool isDraft) const
{
    co_await Send("DELETE", V2() + "/" + Checked(avatarId) + "/" + (isDraft ? "draft" : ""));
}

} // namespace ZUB
