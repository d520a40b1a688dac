#pragma once

#include "platform/cameras/VirtualCamera.h"
#include "views/entities/BattleCameraSettings.h"
#include "views/entities/EntityViewElementBase.h"

namespace ZUB
{

// A virtual camera that takes over from the default one as long as the recipe produces it.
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
    // The camera only existed in a prediction, so no tick will ever end it.
    bool _isMispredicted = false;
    float _mispredictedTime = 0;
    TickTime _snapshotFadeOutTime;
    bool _snapshotIsReleased = false;
};

} // namespace ZUB
