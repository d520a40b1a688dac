#include "views/battle/DefaultVirtualCamera.h"

namespace ZUB
{

void DefaultVirtualCameraView::SetShot(float share)
{
    const float way = share * share * (3 - 2 * share);
    const auto between = [way](float usual, float aside) { return usual + (aside - usual) * way; };
    composer->distanceToFollowTarget = between(4.2F, 5.6F);
    composer->cameraHeightOffset = between(0.6F, 1.1F);
    composer->cameraXAngle = between(15, 18);
    composer->followTargetAngle = between(-8, -12);
    composer->lookAtTargetMinAngle = composer->lookAtTargetMaxAngle = between(12, 14);
}

void DefaultVirtualCameraPresenter::Present(
    Propagator::NodeGroupComposer& composer, const DefaultVirtualCameraInput& input)
{
    composer.FunctionNode(
        [view = view, input] {
            if (view)
                view->SetIndexes(input.sourceBattlerIndex->GetSilently(), input.targetBattlerIndex->GetSilently());
        },
        input.sourceBattlerIndex, input.targetBattlerIndex);
    composer.FunctionNode(
        [view = view, input] {
            if (view)
                view->SetSourceAndTarget(input.sourcePose->GetSilently(), input.targetPose->GetSilently());
        },
        input.sourcePose, input.targetPose);
    composer.FunctionNode(
        [view = view, input] {
            if (view)
                view->SetFelled(input.isSourceFelled->GetSilently(), input.isTargetFelled->GetSilently());
        },
        input.isSourceFelled, input.isTargetFelled);
    composer.FunctionNode(
        [view = view, input] {
            if (view)
                view->SetShot(input.shotShare->GetSilently());
        },
        input.shotShare);
}

DefaultVirtualCameraView& BuildDefaultVirtualCamera(Platform::SceneObject& root)
{
    auto& view = root.Add<DefaultVirtualCameraView>();
    // The height of the chest, so that a portrait screen shows both fighters from head to foot.
    constexpr Platform::Vector3 k_aim{0, 1.05F, 0};
    const auto addReference = [&](const char* name) -> Platform::SceneObject& {
        Platform::SceneObject& reference = root.AddChild(name);
        reference.AddChild("Aim").SetLocalPosition(k_aim);
        return reference;
    };
    view.sourceReference = addReference("Source");
    view.targetReference = addReference("Target");

    Platform::SceneObject& camera = root.AddChild("Camera");
    view.battleCameraSettings = camera.Add<BattleCameraSettings>();
    auto& virtualCamera = camera.Add<Platform::VirtualCamera>();
    virtualCamera.follow = *view.sourceReference->Children().front();
    virtualCamera.blendTime = 0; // because a blend at the end of a super would move the camera through the fighters
    virtualCamera.lookAt = *view.targetReference->Children().front();
    view.virtualCamera = virtualCamera;
    // Keeps both fighters between the health bars above and the cards below, and mostly within the picture's width.
    auto& composer = camera.Add<Platform::TwoTargetsComposer>();
    composer.maxCameraToFollowAngle = 85;
    view.composer = composer;
    view.SetShot(0);
    view.picture = camera.Add<Platform::TargetsInPicture>();
    view.climax = AddClimaxCamera(root);
    return view;
}

} // namespace ZUB
