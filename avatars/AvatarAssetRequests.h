#pragma once

#include "avatars/AvatarRecords.h"
#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"

#include <memory>
#include <string>
#include <vector>

namespace Platform
{
class FrameLoop;
class Jobs;
struct Sprite;
} // namespace Platform

namespace ZUB
{

class AvatarAuthentication;
class AvatarServiceClient;

// What views of the wardrobe ask for. The token ends a request.
class AvatarAssetRequests
{
public:
    AvatarAssetRequests(
        AvatarServiceClient& service, AvatarAuthentication& authentication, Platform::FrameLoop& frames,
        Platform::Jobs& jobs)
        : _service(service), _authentication(authentication), _frames(frames), _jobs(jobs)
    {}

    Platform::Task<std::vector<PartnerAsset>>
    GetPartnerAssets(OutfitGender gender, Platform::CancellationToken token) const;
    // Of an avatar, for all kinds of colours.
    Platform::Task<std::vector<AssetColor>>
    GetAvatarColors(std::string avatarId, Platform::CancellationToken token) const;
    // The picture at an asset's imageUrl.
    Platform::Task<std::shared_ptr<const Platform::Sprite>>
    GetIcon(std::string address, Platform::CancellationToken token) const;

private:
    AvatarServiceClient& _service;
    AvatarAuthentication& _authentication;
    Platform::FrameLoop& _frames;
    Platform::Jobs& _jobs;
};

} // namespace ZUB
