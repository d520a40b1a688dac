// The backend's sign-in and link requests for each kind of credential.
#pragma once

#include "player/accounts/Credentials.h"
#include "services/BackendRequests.h"

namespace ZUB
{

inline auto SignInRequest(const AndroidDeviceData& data)
{
    return LoginWithAndroidDeviceIDRequest{data.androidDevice, data.os, data.androidDeviceId};
}
inline auto SignInRequest(const IOSDeviceData& data)
{
    return LoginWithIOSDeviceIDRequest{data.deviceModel, data.os, data.deviceId};
}
inline auto SignInRequest(const CustomDeviceData& data) { return LoginWithCustomIDRequest{data.customId}; }
inline auto SignInRequest(const FacebookLoginResult& login) { return LoginWithFacebookRequest{login.accessToken, {}}; }
inline auto SignInRequest(const GooglePlayLoginResult& login)
{
    return LoginWithGooglePlayGamesServicesRequest{login.serverAuthCode, {}};
}
inline auto SignInRequest(const GameCenterLoginResult& login)
{
    return LoginWithGameCenterRequest{
        login.playerId, login.signature, login.salt, login.publicKeyUrl, std::to_string(login.timestamp), {}};
}

inline auto LinkRequest(const FacebookLoginResult& login, bool forceLink)
{
    return LinkFacebookAccountRequest{login.accessToken, forceLink};
}
inline auto LinkRequest(const GooglePlayLoginResult& login, bool forceLink)
{
    return LinkGooglePlayGamesServicesAccountRequest{login.serverAuthCode, forceLink};
}
inline auto LinkRequest(const GameCenterLoginResult& login, bool forceLink)
{
    return LinkGameCenterAccountRequest{
        login.playerId, login.signature, login.salt, login.publicKeyUrl, std::to_string(login.timestamp), forceLink};
}

} // namespace ZUB
