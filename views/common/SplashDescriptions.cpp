#include "views/common/SplashDescriptions.h"

#include "app/accounts/BackendLogins.h"
#include "app/accounts/CredentialProviders.h"
#include "framework/screens/Screens.h"

#include <algorithm>
#include <ranges>

namespace ZUB::SplashDescriptions
{

using Platform::TypeId;

namespace
{

struct Entry
{
    TypeId screen;
    std::string_view text;
};

constexpr Entry k_entries[] = {
    {TypeId::Of<InitializeAppScreen>(), "splash-description.initializing-app"},
    {TypeId::Of<LoginScreen>(), "splash-description.logging-in"},
    {TypeId::Of<LoadPlayerDataScreen>(), "splash-description.loading-player-data"},
    {TypeId::Of<LoginToGooglePlayController>(), "splash-description.logging-in-to-google-play"},
    {TypeId::Of<LoginToGameCenterController>(), "splash-description.logging-in-to-game-center"},
    {TypeId::Of<LoginToFacebookController>(), "splash-description.logging-in-to-facebook"},
    {TypeId::Of<LoginToPlayFabWithCustomIdController>(), "splash-description.logging-in-with-custom-id"},
    {TypeId::Of<LoginToPlayFabWithAndroidDeviceIdController>(), "splash-description.logging-in-with-android-device-id"},
    {TypeId::Of<LoginToPlayFabWithIOSDeviceIdController>(), "splash-description.logging-in-with-ios-device-id"},
    {TypeId::Of<LoginToPlayFabWithGooglePlayController>(), "splash-description.logging-in-with-google-play"},
    {TypeId::Of<LoginToPlayFabWithGameCenterController>(), "splash-description.logging-in-with-game-center"},
    {TypeId::Of<LoginToPlayFabWithFacebookController>(), "splash-description.logging-in-with-facebook"},
};

} // namespace

std::vector<TypeId> Keys()
{
    std::vector<TypeId> keys;
    for (const Entry& entry : k_entries)
        keys.push_back(entry.screen);
    return keys;
}

std::string_view GetDescription(const Screens& screens)
{
    if (screens)
        for (const auto& screen : std::views::reverse(*screens))
            if (const auto* found = std::ranges::find(k_entries, screen->ControllerType(), &Entry::screen);
                found != std::end(k_entries))
                return found->text;
    return "splash-description.loading";
}

} // namespace ZUB::SplashDescriptions
