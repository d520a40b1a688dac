// What a player can sign in with. All of it is secret: it never goes to the log.
#pragma once

#include <cstdint>
#include <string>

namespace ZUB
{

struct GameServicesCredentials;

struct AndroidDeviceData
{
    std::string androidDevice; // the device's model
    std::string os;
    std::string androidDeviceId;
};

struct IOSDeviceData
{
    std::string deviceModel;
    std::string os;
    std::string deviceId;
};

struct CustomDeviceData
{
    std::string customId;
};

struct FacebookLoginResult
{
    std::string accessToken;
};

struct GooglePlayLoginResult
{
    std::string serverAuthCode;
};

struct GameCenterLoginResult
{
    GameCenterLoginResult(std::string playerId, const GameServicesCredentials& credentials);

    std::string playerId;
    std::string signature; // in Base64, like the salt
    std::string salt;
    std::string publicKeyUrl;
    std::int64_t timestamp;
};

} // namespace ZUB
