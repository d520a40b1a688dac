#include "metagame/AuthenticationWrapper.h"

#include "platform/async/When.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/frame/FrameLoop.h"
#include "services/Matchmaking.h"

namespace ZUB
{
namespace
{

using Platform::Task;
namespace Log = Platform::Log;

constexpr double k_retryDelay = 1; // seconds

const char* NameOf(AuthState state)
{
    constexpr const char* k_names[] = {"NotAuthenticated", "Authenticating", "Authenticated", "Error", "TimedOut"};
    return k_names[static_cast<int>(state)];
}

} // namespace

Task<AuthState> AuthenticationWrapper::DoAuth(int tries)
{
    if (_signIn && !_signIn->HasEnded())
        Log::Warning("Cant Authenticate if we are authenticating or authenticated");
    else if (_state == AuthState::Authenticated)
        return Task<AuthState>::FromResult(_state);
    else
        _signIn = SignInAnonymouslyAsync(tries);
    return StateAfter(*_signIn);
}

Task<AuthState> AuthenticationWrapper::StateAfter(Task<> signIn) const
{
    co_await signIn;
    Log::Info(Platform::Format("Auth attempts Finished : {0}", NameOf(_state)));
    co_return _state;
}

Task<> AuthenticationWrapper::SignInAnonymouslyAsync(int maxRetries)
{
    const auto token = _lifetime.Token();
    _state = AuthState::Authenticating;
    int attempts = 0;
    try
    {
        while (_state == AuthState::Authenticating && attempts < maxRetries)
        {
            try
            {
                co_await Platform::Cancellable(_service.SignInAnonymously(), token);
                if (_service.IsSignedIn())
                {
                    _state = AuthState::Authenticated;
                    co_return;
                }
            }
            catch (const MatchmakingError& error)
            {
                Log::Error(error.what());
                _state = AuthState::Error;
            }
            ++attempts;
            co_await _frames.DelayRealTime(k_retryDelay, token);
        }
    }
    catch (...)
    {
        _state = AuthState::NotAuthenticated;
        throw;
    }
    Log::Warning(Platform::Format("Player was not signed in successfully after {0} attempts", attempts));
    _state = AuthState::TimedOut;
}

std::string AuthenticationWrapper::PlayerID() const { return _service.PlayerId(); }

void AuthenticationWrapper::SignOut()
{
    _service.SignOut();
    _state = AuthState::NotAuthenticated;
}

} // namespace ZUB
