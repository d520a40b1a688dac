#include "player/accounts/BackendLogins.h"

#include "player/accounts/CredentialRequests.h"
#include "services/BackendClient.h"

namespace ZUB
{
namespace
{

// Discards the answer, because the backend client has already stored what it needs from it.
Platform::Task<> Ignore(Platform::Task<SignInAnswer> answer) { co_await std::move(answer); }

} // namespace

template <typename TCredential>
Platform::Task<>
LoginToPlayFabController<TCredential>::Run(TCredential credential, Platform::CancellationToken cancellation)
{
    return Ignore(_backend.Call(SignInRequest(credential), cancellation));
}

template class LoginToPlayFabController<AndroidDeviceData>;
template class LoginToPlayFabController<IOSDeviceData>;
template class LoginToPlayFabController<CustomDeviceData>;
template class LoginToPlayFabController<FacebookLoginResult>;
template class LoginToPlayFabController<GooglePlayLoginResult>;
template class LoginToPlayFabController<GameCenterLoginResult>;

} // namespace ZUB
