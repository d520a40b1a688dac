#pragma once

#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace Platform
{
class IPreferences;
}

namespace ZUB
{

// Login methods. The preferences store their numbers, so don't reorder them.
enum class AuthType
{
    Silent, // with the device's own identity
    UsernameAndPassword,
    EmailAndPassword,
    Facebook,
    Platform, // with the device's game services
};

class IAuthConfig
{
public:
    virtual ~IAuthConfig() = default;
    virtual ZUB::AuthType GetAuthType() const = 0;
    virtual void SetAuthType(ZUB::AuthType type) = 0;
    virtual bool HasAuthType() const = 0;
    virtual void ClearAuthType() = 0;
};

class IObservableAuthConfig
{
public:
    virtual ~IObservableAuthConfig() = default;
    virtual const SharedValue<ZUB::AuthType>& AuthType() const = 0;
};

// Remembers the login method for the next start.
class AuthConfig final : public Propagator::ModelBase, public IAuthConfig, public IObservableAuthConfig
{
public:
    using Dependencies = Platform::Inject<Propagator::NodeGraph, Propagator::PriorityInterval, Platform::IPreferences>;
    AuthConfig(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval,
        Platform::IPreferences& preferences);

    ZUB::AuthType GetAuthType() const override;
    void SetAuthType(ZUB::AuthType type) override;
    bool HasAuthType() const override;
    void ClearAuthType() override;

    const SharedValue<ZUB::AuthType>& AuthType() const override { return _authType.Value(); }

private:
    Platform::IPreferences& _preferences;
    Field<ZUB::AuthType> _authType;
};

} // namespace ZUB
