#pragma once

#include "platform/async/Task.h"

#include <optional>
#include <string>
#include <vector>

namespace ZUB
{

struct SocialLoginResult
{
    std::string error; // empty when there was none
    bool isCancelled = false;
};

// Signing in with a social network.
class ISocialLogin
{
public:
    virtual ~ISocialLogin() = default;

    virtual bool IsInitialized() const = 0;
    // Completes even if it fails: check IsInitialized afterwards.
    virtual Platform::Task<> Initialize() = 0;
    virtual void ActivateApp() = 0;

    virtual bool IsLoggedIn() const = 0;
    // Nothing if no answer came.
    virtual Platform::Task<std::optional<SocialLoginResult>> LogIn(std::vector<std::string> readPermissions) = 0;
    virtual std::string AccessToken() const = 0; // a secret
};

} // namespace ZUB
