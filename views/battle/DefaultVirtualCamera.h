#pragma once

#include "platform/cameras/TargetsInPicture.h"
#include "platform/cameras/TwoTargetsComposer.h"
#include "platform/cameras/VirtualCamera.h"
#include "platform/scene/Template.h"
#include "propagator/NodeGroupComposer.h"
#include "views/battle/ClimaxCamera.h"
#include "views/entities/BattleCameraSettings.h"

namespace ZUB
{

// The fight's default camera, over the player's shoulder.
class DefaultVirtualCameraView final : public Platform::Component
{
public:
    Platform::Ref<BattleCameraSettings> battleCameraSettings;
    Platform::Ref<Platform::VirtualCamera> virtualCamera;
    Platform::Ref<Platform::TwoTargetsComposer> composer;
    Platform::Ref<Platform::TargetsInPicture> picture;
    Platform::Ref<ClimaxCamera> climax;
    // The camera follows the child of sourceReference, and looks at the child of targetReference. Both may be null.
    Platform::Ref<Platform::SceneObject> sourceReference;
    Platform::Ref<Platform::SceneObject> targetReference;

    void SetIndexes(int ownerIndex, int targetIndex) { battleCameraSettings->SetIndexes(ownerIndex, targetIndex); }
    void SetSourceAndTarget(const Platform::Pose& sourcePose, const Platform::Pose& targetPose)
    {
        if (sourceReference)
            SetPose(*sourceReference, sourcePose);
        if (targetReference)
            SetPose(*targetReference, targetPose);
    }
    // A felled fighter lies on the ground, and takes more of the picture's width.
    void SetFelled(bool isSourceFelled, bool isTargetFelled)
    {
        picture->isFollowLying = isSourceFelled;
        picture->isLookAtLying = isTargetFelled;
    }
    // Moves the camera from behind the player's fighter (0) to his side (1), because an archer's back would hide his
    // bow and arrow.
    void SetShot(float share);
};

struct DefaultVirtualCameraInput
{
    std::shared_ptr<Propagator::IValue<int>> sourceBattlerIndex;
    std::shared_ptr<Propagator::IValue<int>> targetBattlerIndex;
    std::shared_ptr<Propagator::IValue<Platform::Pose>> sourcePose;
    std::shared_ptr<Propagator::IValue<Platform::Pose>> targetPose;
    std::shared_ptr<Propagator::IValue<bool>> isSourceFelled;
    std::shared_ptr<Propagator::IValue<bool>> isTargetFelled;
    std::shared_ptr<Propagator::IValue<float>> shotShare;
};

class DefaultVirtualCameraPresenter final : public Platform::Component
{
public:
    Platform::Ref<DefaultVirtualCameraView> view;

    void Present(Propagator::NodeGroupComposer& composer, const DefaultVirtualCameraInput& input);
};

DefaultVirtualCameraView& BuildDefaultVirtualCamera(Platform::SceneObject& root);
inline constexpr Platform::Template<DefaultVirtualCameraView> k_defaultVirtualCamera{
    "DefaultVirtualCamera", BuildDefaultVirtualCamera};

} // namespace ZUB
