#include "services/local/LocalLogins.h"

#include "services/local/LocalDevice.h"
#include "services/local/Texts.h"

namespace ZUB
{

// The id is a part of the secret's hash, so that it can be logged safely.
std::string LocalGameServices::LocalPlayerId() const { return _secret.empty() ? "" : Digest(_secret).substr(0, 12); }

void LocalGameServices::Authenticate()
{
    GameServicesEvent event;
    try
    {
        _secret = ReadOrMakeSecret(_path);
        event = {GameServicesStatus::Authenticated, LocalPlayerId(), std::nullopt};
    }
    catch (const std::exception& failure)
    {
        event.error = failure.what();
    }
    _statusChanged.OnNext(event);
}

Platform::Task<GameServicesCredentials> LocalGameServices::LoadServerCredentials()
{
    if (_secret.empty())
        throw std::runtime_error("Nobody is signed in to the game services");
    GameServicesCredentials credentials;
    credentials.serverAuthCode = _secret;
    for (const char c : _secret)
        credentials.signature.push_back(static_cast<std::byte>(c));
    co_return credentials;
}

Platform::Task<> LocalSocialLogin::Initialize()
{
    _isInitialized = true;
    return Platform::CompletedTask();
}

Platform::Task<std::optional<SocialLoginResult>> LocalSocialLogin::LogIn(std::vector<std::string>)
{
    SocialLoginResult result;
    try
    {
        _secret = ReadOrMakeSecret(_path);
    }
    catch (const std::exception& failure)
    {
        result.error = failure.what();
    }
    return Platform::Task<std::optional<SocialLoginResult>>::FromResult(result);
}

} // namespace ZUB
