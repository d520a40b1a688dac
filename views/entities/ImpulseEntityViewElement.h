#pragma once

#include "platform/cameras/CameraImpulses.h"
#include "views/entities/EntityViewElementBase.h"

namespace ZUB
{

// Shakes the camera once, along the element's up axis.
class ImpulseEntityViewElement final : public EntityViewElementBase
{
public:
    using EntityViewElementBase::Tick;

    Platform::ImpulseDefinition impulseDefinition;

    bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) override;
    void CreateSnapshot() override;
    void RollbackToSnapshot() override;
    bool CompleteFrame(float realDeltaTime) override;
    void ReleaseControl() override;
    void AdvanceTickLifetime(TickAdvanceType tickAdvanceType) override;

private:
    std::shared_ptr<Platform::ImpulseEvent> _impulseEvent; // not rolled back
    bool _isRequested = false;
    bool _isReleased = false;
    bool _snapshotIsRequested = false;
    bool _snapshotIsReleased = false;
};

} // namespace ZUB
