// Stand-ins for third-party accounts. All clients with the same data folder share one account of each kind.
#pragma once

#include "platform/reactive/Subject.h"
#include "services/GameServices.h"
#include "services/SocialLogin.h"

namespace ZUB
{

class LocalGameServices final : public IGameServices
{
public:
    explicit LocalGameServices(const std::string& folder) : _path(folder + "/game services") {}

    bool IsAuthenticated() const override { return !_secret.empty(); }
    std::string LocalPlayerId() const override;
    void Authenticate() override;
    Platform::IStream<GameServicesEvent>& StatusChanged() override { return _statusChanged; }
    Platform::Task<GameServicesCredentials> LoadServerCredentials() override;

private:
    std::string _path;
    std::string _secret;
    Platform::Subject<GameServicesEvent> _statusChanged;
};

class LocalSocialLogin final : public ISocialLogin
{
public:
    explicit LocalSocialLogin(const std::string& folder) : _path(folder + "/social login") {}

    bool IsInitialized() const override { return _isInitialized; }
    Platform::Task<> Initialize() override;
    void ActivateApp() override {}
    bool IsLoggedIn() const override { return !_secret.empty(); }
    Platform::Task<std::optional<SocialLoginResult>> LogIn(std::vector<std::string> readPermissions) override;
    std::string AccessToken() const override { return _secret; }

private:
    std::string _path;
    std::string _secret;
    bool _isInitialized = false;
};

} // namespace ZUB
