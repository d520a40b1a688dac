#pragma once

#include "avatars/AvatarAuthentication.h"
#include "avatars/ExtendedAvatarAPIRequests.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/Preferences.h"
#include "platform/localization/Localization.h"
#include "platform/net/ENetNetwork.h"
#include "services/AvatarServiceClient.h"

#include <memory>
#include <string>

namespace Platform
{
class ScopeBuilder;
}

namespace ZUB
{

// The services that each root scope holds references to, so they must outlive it: the device, the player's preferences
// and the avatar service's client.
struct RootServices
{
    // `playerFolder` holds the player's data on this device. If `isStepped` is true, jobs run synchronously.
    RootServices(
        Platform::FrameLoop& frames, const std::string& playerFolder,
        std::unique_ptr<Platform::IPreferences> preferences, IAvatarService& avatarService, bool isStepped);
    // Registers these services and the models that use them.
    void Register(Platform::ScopeBuilder& builder);

    Platform::FrameLoop& frames;
    const std::string playerFolder;
    Platform::Jobs jobs;
    Platform::Assets assets{frames, jobs};
    std::unique_ptr<Platform::IPreferences> preferences;
    Platform::Localization localization;
    Platform::ENetNetwork network;
    AvatarServiceClient avatarClient;
    AvatarAuthentication avatarAuthentication;
    ExtendedAvatarAPIRequests avatarRequests{avatarAuthentication};
};

} // namespace ZUB
