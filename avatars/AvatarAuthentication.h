#pragma once

#include "platform/reactive/ReactiveProperty.h"
#include "services/AvatarServiceClient.h"

#include <memory>
#include <optional>
#include <string>

namespace ZUB
{

// A session with the avatar service. The id is empty when the player isn't signed in. The tokens are secrets.
struct UserSession
{
    std::string id;
    std::string name;
    std::string email;
    std::string token;
    std::string refreshToken;
    std::string lastModifiedAvatarId;

    friend bool operator==(const UserSession&, const UserSession&) = default;
};

// Keeps the player signed in to the avatar service, and sends authenticated requests. The session is stored in a file
// that only its owner can read.
class AvatarAuthentication
{
public:
    // Restores the last session. A malformed one is dropped.
    AvatarAuthentication(AvatarServiceClient& client, std::string path);
    ~AvatarAuthentication() { _disposed.Cancel(); }
    AvatarAuthentication(const AvatarAuthentication&) = delete;
    AvatarAuthentication& operator=(const AvatarAuthentication&) = delete;

    const UserSession& Session() const { return _session->Value(); }
    // The session, for subscribers.
    const std::shared_ptr<Platform::ReactiveProperty<UserSession>>& SessionProperty() const { return _session; }
    bool IsSignedIn() const { return !Session().id.empty(); }

    Platform::Task<> SignInAnonymously(Platform::CancellationToken token);
    // Returns false and changes nothing if the code is refused. The avatars of the user userId move to the user who
    // signs in.
    Platform::Task<bool> SignInWithCode(std::string code, std::string userId, Platform::CancellationToken token);
    void SignOut();

    // Sends the request with the access token. If the token has expired, refreshes it and tries once more.
    Platform::Task<std::string> Send(WebRequest request, Platform::CancellationToken token);

private:
    Platform::Task<UserSession> Ask(std::string path, std::string body, Platform::CancellationToken token);
    Platform::Task<> Renew();
    void Keep(UserSession session);

    AvatarServiceClient& _client;
    std::string _path;
    const std::shared_ptr<Platform::ReactiveProperty<UserSession>> _session =
        std::make_shared<Platform::ReactiveProperty<UserSession>>();
    std::optional<Platform::Task<>> _renewal; // the latest token refresh
    const Platform::CancellationSource _disposed;
};

} // namespace ZUB
