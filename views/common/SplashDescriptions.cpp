#include "views/common/SplashDescriptions.h"

#include "framework/screens/Screens.h"
#include "player/accounts/BackendLogins.h"
#include "player/accounts/CredentialProviders.h"
#include "views/common/ScreenDescriptions.h"

namespace ZUB::SplashDescriptions
{

using Platform::TypeId;

namespace
{

constexpr ScreenDescription k_entries[] = {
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

std::vector<TypeId> Keys() { return KeysOf(k_entries); }

std::string_view GetDescription(const Screens& screens)
{
    return Describe(screens, k_entries, "splash-description.loading");
}

} // namespace ZUB::SplashDescriptions
