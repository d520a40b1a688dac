#include "views/entities/ImpulseEntityViewElement.h"

namespace ZUB
{

void ImpulseEntityViewElement::AdvanceTickLifetime(TickAdvanceType tickAdvanceType)
{
    EntityViewElementBase::AdvanceTickLifetime(tickAdvanceType);
    _isRequested |= !_isReleased;
}

bool ImpulseEntityViewElement::Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister)
{
    const bool isAlive = EntityViewElementBase::Tick(tickInfo, tickCallbackRegister);
    if (_isRequested && !_impulseEvent)
        _impulseEvent = Platform::CameraImpulses::Current().Start(
            impulseDefinition, Object().WorldRotation() * Platform::Vector3{0, 1, 0});
    return isAlive;
}

bool ImpulseEntityViewElement::CompleteFrame(float realDeltaTime)
{
    const bool isAlive = EntityViewElementBase::CompleteFrame(realDeltaTime);
    if (!_isRequested && _impulseEvent) // the tick that requested the impulse was mispredicted
    {
        _impulseEvent->isCancelled = true;
        _impulseEvent = nullptr;
    }
    return isAlive;
}

void ImpulseEntityViewElement::CreateSnapshot()
{
    EntityViewElementBase::CreateSnapshot();
    _snapshotIsRequested = _isRequested;
    _snapshotIsReleased = _isReleased;
}

void ImpulseEntityViewElement::RollbackToSnapshot()
{
    EntityViewElementBase::RollbackToSnapshot();
    _isRequested = _snapshotIsRequested;
    _isReleased = _snapshotIsReleased;
}

void ImpulseEntityViewElement::ReleaseControl()
{
    EntityViewElementBase::ReleaseControl();
    _isReleased = true;
}

} // namespace ZUB
