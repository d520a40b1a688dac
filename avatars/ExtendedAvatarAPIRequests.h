#pragma once

#include "avatars/AvatarRecords.h"
#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"

#include <string>
#include <vector>

namespace ZUB
{

class AvatarAuthentication;
struct WebRequest;

// The signed-in player's requests to the avatar service. They throw an AvatarServiceError when the service refuses, and
// a std::invalid_argument for a malformed id before anything is sent.
class ExtendedAvatarAPIRequests
{
public:
    // The token cancels all requests of this object.
    explicit ExtendedAvatarAPIRequests(AvatarAuthentication& authentication, Platform::CancellationToken token = {})
        : _authentication(authentication), _token(std::move(token))
    {}

    Platform::Task<std::vector<UserAvatarResponse>> GetUserAvatars(std::string userId) const;
    Platform::Task<std::vector<PartnerAsset>> GetPartnerAssets(OutfitGender gender) const;

    Platform::Task<std::vector<AvatarTemplateData>> GetAvatarTemplates() const;
    Platform::Task<AvatarProperties> CreateFromTemplateAvatar(std::string templateId, std::string partner) const;
    Platform::Task<AvatarProperties> CreateNewAvatar(AvatarProperties properties) const;

    Platform::Task<std::vector<AssetColor>> GetAvatarColors(std::string avatarId, AssetType type) const;
    Platform::Task<AvatarProperties> GetAvatarMetadata(std::string avatarId, bool isDraft) const;
    Platform::Task<AvatarProperties> GetAvatarProperties(std::string avatarId, bool isPreview) const;
    // Returns the model's file. `parameters` is a URL query without its "?".
    Platform::Task<std::string> GetAvatar(std::string avatarId, bool isPreview, std::string parameters) const;

    Platform::Task<AvatarProperties> UpdateAvatar(std::string avatarId, AvatarProperties properties) const;
    Platform::Task<> PrecompileAvatar(
        std::string avatarId, std::map<std::string, std::vector<std::string>> data, std::string parameters = "") const;
    Platform::Task<AvatarProperties> SaveAvatar(std::string avatarId) const;
    Platform::Task<> DeleteAvatar(std::string avatarId, bool isDraft) const;

private:
    Platform::Task<std::string> Send(const char* method, std::string address, std::string body = {}) const;
    template <typename T>
    Platform::Task<T> Ask(const char* method, std::string address, std::string body = {}) const;

    AvatarAuthentication& _authentication;
    Platform::CancellationToken _token;
};

} // namespace ZUB
