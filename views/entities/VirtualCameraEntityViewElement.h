#pragma once

#include "platform/cameras/VirtualCamera.h"
#include "views/entities/BattleCameraSettings.h"
#include "views/entities/EntityViewElementBase.h"

namespace ZUB
{

// A virtual camera that replaces the battle's default camera until the element is released.
class VirtualCameraEntityViewElement final : public EntityViewElementBase
{
public:
    using EntityViewElementBase::Tick;

    Platform::Ref<BattleCameraSettings> battleCameraSettings;
    Platform::Ref<Platform::VirtualCamera> virtualCamera;
    // Only set for cameras that look at both battlers.
    Platform::Ref<Platform::SceneObject> ownerReference;
    Platform::Ref<Platform::SceneObject> targetReference;

    void SetIndexes(int ownerIndex, int targetIndex);
    void SetOwnerAndTarget(const Platform::Pose& owner, const Platform::Pose& target);

    bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) override;
    void CreateSnapshot() override;
    void RollbackToSnapshot() override;
    bool CompleteFrame(float realDeltaTime) override;
    void ReleaseControl() override;
    void AdvanceTickLifetime(TickAdvanceType tickAdvanceType) override;

private:
    bool IsNeeded() const;

    TickTime _fadeOutTime;
    bool _isReleased = false;
    // The camera comes from a prediction that was rolled back. No tick will ever end it, so it ends in real time.
    bool _isMispredicted = false;
    float _mispredictedTime = 0;
    TickTime _snapshotFadeOutTime;
    bool _snapshotIsReleased = false;
};

} // namespace ZUB
