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

// Downloads a picture from the avatar service, and decodes it in the background.
Platform::Task<std::shared_ptr<const Platform::Sprite>> LoadAvatarPicture(
    AvatarServiceClient& service, Platform::FrameLoop& frames, Platform::Jobs& jobs, std::string address,
    Platform::CancellationToken token);

} // namespace ZUB
