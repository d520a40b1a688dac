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

// What each root scope is given references to, so it outlives the scope: the machine, the player's preferences and the
// way to the avatars.
struct RootServices
{
    // In the folder lies what this device keeps of the player. Jobs of stepped frames are done at once.
    RootServices(
        Platform::FrameLoop& frames, const std::string& playerFolder, IAvatarService& avatarService, bool isStepped);
    // With the models that rest on them.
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
