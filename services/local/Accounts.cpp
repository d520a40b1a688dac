#include "services/local/Accounts.h"

#include "services/BackendError.h"
#include "services/local/Database.h"
#include "services/local/Texts.h"

namespace ZUB
{
namespace
{

constexpr std::string_view k_facebook = "Facebook";
constexpr std::string_view k_googlePlay = "GooglePlay";
constexpr std::string_view k_gameCenter = "GameCenter";

} // namespace

// The local backend can't verify social logins. So the local login services give each account a constant secret, which
// identifies the player here.
Identity IdentityOf(const LoginWithAndroidDeviceIDRequest& request)
{
    return {"AndroidDevice", request.androidDeviceId};
}
Identity IdentityOf(const LoginWithIOSDeviceIDRequest& request) { return {"IOSDevice", request.deviceId}; }
Identity IdentityOf(const LoginWithCustomIDRequest& request) { return {"Custom", request.customId}; }
Identity IdentityOf(const LoginWithFacebookRequest& request) { return {k_facebook, request.accessToken}; }
Identity IdentityOf(const LoginWithGooglePlayGamesServicesRequest& request)
{
    return {k_googlePlay, request.serverAuthCode};
}
Identity IdentityOf(const LoginWithGameCenterRequest& request) { return {k_gameCenter, request.playerId}; }
Identity IdentityOf(const LinkFacebookAccountRequest& request) { return {k_facebook, request.accessToken}; }
Identity IdentityOf(const LinkGooglePlayGamesServicesAccountRequest& request)
{
    return {k_googlePlay, request.serverAuthCode};
}
Identity IdentityOf(const LinkGameCenterAccountRequest& request) { return {k_gameCenter, request.gameCenterId}; }

std::optional<std::int64_t> FindPlayer(Database& database, const Identity& identity)
{
    if (identity.secret.empty())
        throw BackendException({BackendErrorCode::InvalidRequest, "The identity is empty"});
    auto rows = database.Query(
        "SELECT player FROM identities WHERE kind = ? AND digest = ?", identity.kind, Digest(identity.secret));
    return rows.Next() ? std::optional(rows.Number(0)) : std::nullopt;
}

void Link(Database& database, std::int64_t player, const Identity& identity, bool isForced)
{
    const auto owner = FindPlayer(database, identity);
    if (owner && owner != player && !isForced)
        throw BackendException(
            {BackendErrorCode::LinkedAccountAlreadyClaimed, "The identity belongs to another account"});
    database.Run(
        "INSERT OR REPLACE INTO identities (kind, digest, player) VALUES (?, ?, ?)", identity.kind,
        Digest(identity.secret), player);
}

} // namespace ZUB
