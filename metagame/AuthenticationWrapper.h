#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/base/Disposable.h"
#include "platform/container/Inject.h"

#include <optional>
#include <string>

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

class IMatchmaking;

enum class AuthState
{
    NotAuthenticated,
    Authenticating,
    Authenticated,
    Error, // the last attempt failed, and another follows
    TimedOut,
};

// Signs in to the matchmaking service. The whole app shares one instance, so that the player stays signed in when the
// navigation restarts after an error.
class AuthenticationWrapper final : public Platform::IDisposable
{
public:
    using Dependencies = Platform::Inject<IMatchmaking, Platform::FrameLoop>;
    // The service and the frame loop must outlive this object.
    AuthenticationWrapper(IMatchmaking& service, Platform::FrameLoop& frames) : _service(service), _frames(frames) {}

    // Cancels a sign-in that is in progress.
    void Dispose() override { _lifetime.Cancel(); }

    AuthState AuthorizationState() const { return _state; }

    // Signs the player in unless they already are. Concurrent calls share one sign-in.
    Platform::Task<AuthState> DoAuth(int tries = 5);
    std::string PlayerID() const;
    void SignOut();

private:
    Platform::Task<AuthState> StateAfter(Platform::Task<> signIn) const;
    Platform::Task<> SignInAnonymouslyAsync(int maxRetries);

    IMatchmaking& _service;
    Platform::FrameLoop& _frames;
    Platform::CancellationSource _lifetime;
    AuthState _state = AuthState::NotAuthenticated;
    std::optional<Platform::Task<>> _signIn; // the latest sign-in
};

} // namespace ZUB
