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

// The database id of the player who has this identity; nothing if nobody has it.
std::optional<std::int64_t> FindPlayer(Database& database, const Identity& identity);

// Links the identity to the player's account. Refuses an identity that is linked to another player's account, unless
// isForced is set: then the identity is moved.
void Link(Database& database, std::int64_t player, const Identity& identity, bool isForced);

} // namespace ZUB
