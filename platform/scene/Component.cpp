#include "platform/scene/Component.h"

#include "platform/async/Failure.h"
#include "platform/base/Text.h"
#include "platform/base/TypeName.h"
#include "platform/scene/Scenes.h"

namespace Platform
{

Component::Component(Role role) : _object(*s_owner), _role(role) {}
Component::~Component() = default;

void Component::SetEnabled(bool isEnabled)
{
    if (_isEnabled == isEnabled)
        return;
    _isEnabled = isEnabled;
    SceneObject::MarkChanged();
    _object.MarkLayoutChanged();
    RefreshActive();
}

FrameLoop& Component::Frames() const { return Scenes::Current().Frames(); }

void Component::Create()
{
    if (_isCreated || _hasEnded)
        return;
    _isCreated = true;
    Call(&Component::OnCreate);
}

void Component::RefreshActive()
{
    const bool isActive = IsActive() && _isCreated && !_hasEnded;
    if (isActive == _isActive)
        return;
    _isActive = isActive;
    if (isActive)
        Scenes::Current().Add(*this);
    Call(isActive ? &Component::OnEnable : &Component::OnDisable);
}

void Component::End()
{
    if (_isActive)
    {
        _isActive = false;
        Call(&Component::OnDisable);
    }
    _hasEnded = true;
    if (_isCreated)
        Call(&Component::OnDestroy);
}

void Component::Call(void (Component::*hook)())
{
    try
    {
        (this->*hook)();
    }
    catch (...)
    {
        LogFailure(Format("{0} of \"{1}\"", TypeNameOf(*this), _object.Name()), std::current_exception());
    }
}

} // namespace Platform
