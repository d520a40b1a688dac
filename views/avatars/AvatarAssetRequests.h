#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"

#include <memory>
#include <string>

namespace Platform
{
class FrameLoop;
class Jobs;
struct Sprite;
} // namespace Platform

namespace ZUB
{

class AvatarServiceClient;

// Loads the icons of clothes and other avatar pieces, for views.
class AvatarAssetRequests
{
public:
    AvatarAssetRequests(AvatarServiceClient& service, Platform::FrameLoop& frames, Platform::Jobs& jobs)
        : _service(service), _frames(frames), _jobs(jobs)
    {}

    // `address` is an asset's imageUrl. The token cancels the request.
    Platform::Task<std::shared_ptr<const Platform::Sprite>>
    GetIcon(std::string address, Platform::CancellationToken token) const;

private:
    AvatarServiceClient& _service;
    Platform::FrameLoop& _frames;
    Platform::Jobs& _jobs;
};

} // namespace ZUB
