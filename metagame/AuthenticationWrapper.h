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
    Error, // of one try
    TimedOut,
};

// The sign-in to the matchmaking. There is one for the whole game: a sign-in outlives the restarts of the flow.
class AuthenticationWrapper final : public Platform::IDisposable
{
public:
    using Dependencies = Platform::Inject<IMatchmaking, Platform::FrameLoop>;
    // Both must outlive this.
    AuthenticationWrapper(IMatchmaking& service, Platform::FrameLoop& frames) : _service(service), _frames(frames) {}

    // What was under way ends as cancelled.
    void Dispose() override { _lifetime.Cancel(); }

    AuthState AuthorizationState() const { return _state; }

    // Sees to it that the player is signed in. Whoever asks meanwhile waits for the same sign-in.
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
    std::optional<Platform::Task<>> _signIn; // under way
};

} // namespace ZUB
