#pragma once

#include "services/BackendRequests.h"

namespace ZUB
{

class Database;

// What authenticates a player: a device id, or a secret from a social login.
struct Identity
{
    std::string_view kind;
    std::string secret;
};

Identity IdentityOf(const LoginWithAndroidDeviceIDRequest& request);
Identity IdentityOf(const LoginWithIOSDeviceIDRequest& request);
Identity IdentityOf(const LoginWithCustomIDRequest& request);
Identity IdentityOf(const LoginWithFacebookRequest& request);
Identity IdentityOf(const LoginWithGooglePlayGamesServicesRequest& request);
Identity IdentityOf(const LoginWithGameCenterRequest& request);
Identity IdentityOf(const LinkFacebookAccountRequest& request);
Identity IdentityOf(const LinkGooglePlayGamesServicesAccountRequest& request);
Identity IdentityOf(const LinkGameCenterAccountRequest& request);

// The player's id in the database.
std::optional<std::int64_t> FindPlayer(Database& database, const Identity& identity);

// Lets the identity sign in to the player's account from now on. One that belongs to another player is refused unless
// it is forced.
void Link(Database& database, std::int64_t player, const Identity& identity, bool isForced);

} // namespace ZUB
