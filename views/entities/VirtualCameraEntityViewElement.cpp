#include "views/entities/VirtualCameraEntityViewElement.h"

#include <algorithm>

namespace ZUB
{

constexpr float k_transitionTime = 1; // seconds; a released camera is kept this long for the transition to the next one

void VirtualCameraEntityViewElement::SetIndexes(int ownerIndex, int targetIndex)
{
    if (battleCameraSettings)
        battleCameraSettings->SetIndexes(ownerIndex, targetIndex);
}

void VirtualCameraEntityViewElement::SetOwnerAndTarget(const Platform::Pose& owner, const Platform::Pose& target)
{
    if (ownerReference)
        SetPose(*ownerReference, owner);
    if (targetReference)
        SetPose(*targetReference, target);
}

void VirtualCameraEntityViewElement::AdvanceTickLifetime(TickAdvanceType tickAdvanceType)
{
    EntityViewElementBase::AdvanceTickLifetime(tickAdvanceType);
    if (_isReleased)
        _fadeOutTime = _fadeOutTime.Advance(tickAdvanceType);
}

bool VirtualCameraEntityViewElement::Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister)
{
    _isMispredicted = false;
    _mispredictedTime = 0;
    return EntityViewElementBase::Tick(tickInfo, tickCallbackRegister) || IsNeeded();
}

bool VirtualCameraEntityViewElement::CompleteFrame(float realDeltaTime)
{
    const bool isAlive = EntityViewElementBase::CompleteFrame(realDeltaTime);
    if (_isMispredicted)
        _mispredictedTime += realDeltaTime;
    virtualCamera->isPriorityEnabled = _fadeOutTime.GetTime() == 0 && !_isMispredicted;
    return isAlive || IsNeeded();
}

bool VirtualCameraEntityViewElement::IsNeeded() const
{
    return std::max(_fadeOutTime.GetTime(), _mispredictedTime) < k_transitionTime || virtualCamera->IsLive();
}

void VirtualCameraEntityViewElement::CreateSnapshot()
{
    EntityViewElementBase::CreateSnapshot();
    _snapshotFadeOutTime = _fadeOutTime;
    _snapshotIsReleased = _isReleased;
}

void VirtualCameraEntityViewElement::RollbackToSnapshot()
{
    EntityViewElementBase::RollbackToSnapshot();
    _fadeOutTime = _snapshotFadeOutTime;
    _isReleased = _snapshotIsReleased;
    _isMispredicted = !HasSnapshot();
}

void VirtualCameraEntityViewElement::ReleaseControl()
{
    EntityViewElementBase::ReleaseControl();
    _isReleased = true;
}

} // namespace ZUB
