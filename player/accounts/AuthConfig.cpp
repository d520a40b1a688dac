#include "player/accounts/AuthConfig.h"

#include "platform/base/Preferences.h"

namespace ZUB
{
namespace
{

constexpr const char* k_authTypeKey = "PlayFabAuthType";

}

AuthConfig::AuthConfig(
    Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval,
    Platform::IPreferences& preferences)
    : ModelBase(nodeGraph, priorityInterval), _preferences(preferences), _authType(*this, GetAuthType())
{}

ZUB::AuthType AuthConfig::GetAuthType() const { return static_cast<ZUB::AuthType>(_preferences.GetInt(k_authTypeKey)); }

void AuthConfig::SetAuthType(ZUB::AuthType type)
{
    _authType.Set(type);
    _preferences.SetInt(k_authTypeKey, static_cast<int>(type));
}

bool AuthConfig::HasAuthType() const { return _preferences.Has(k_authTypeKey); }

void AuthConfig::ClearAuthType()
{
    _preferences.Delete(k_authTypeKey);
    _authType.Set(ZUB::AuthType::Silent);
}

} // namespace ZUB
