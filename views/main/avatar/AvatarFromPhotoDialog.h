#pragma once

#include "platform/base/Vector2.h"
#include "platform/reactive/DisposableHandle.h"
#include "platform/scene/Template.h"
#include "services/Camera.h"
#include "views/framework/ScreenPresenter.h"

#include <memory>
#include <vector>

namespace Platform
{
class Jobs;
class RawImage;
} // namespace Platform

namespace ZUB
{

// Shows the live picture of the device's camera, and lets the player take a photo from which an avatar is made.
class AvatarFromPhotoDialogPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::SceneObject> cameraHorizontalFlip; // mirrors front cameras
    Platform::Ref<Platform::RawImage> cameraImage;
    Platform::Ref<Platform::SceneObject> noCamera; // hint that no camera was found
    Platform::Ref<Platform::SceneObject> takePhotoButtons;
    Platform::Ref<Platform::SceneObject> takePhoto;
    Platform::Ref<Platform::SceneObject> changeCamera; // shown if there is another camera
    Platform::Ref<Platform::SceneObject> confirmationButtons;
    Platform::Ref<Platform::SceneObject> sending;

    void ChangeCameraClicked();
    void TakePhotoClicked();
    void RetakePhotoClicked();
    void SubmitPhotoClicked();

protected:
    void OnCreate() override;
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;
    void OnUpdate() override;

private:
    enum class Page
    {
        Preview,
        Review,
        Sending
    };

    void Show(Page page);
    void Stop();
    void Start(const CameraDevice& device);
    void UseAdded(const CameraDevice& device);
    static Platform::Task<> Encode(
        Platform::Ref<AvatarFromPhotoDialogPresenter> view, Platform::FrameLoop& frames, Platform::Jobs& jobs,
        std::shared_ptr<const CameraFrame> frame);

    std::shared_ptr<ICameras> _cameras;
    std::shared_ptr<Platform::Jobs> _jobs;
    std::vector<CameraDevice> _devices;
    std::string _device; // name of the camera in use
    std::unique_ptr<ICameraFeed> _feed;
    std::shared_ptr<const CameraFrame> _frame; // the frame that is visible
    Platform::Vector2 _previewSize;
    Platform::DisposableHandle _added;
};

AvatarFromPhotoDialogPresenter& BuildAvatarFromPhotoDialog(Platform::SceneObject& root);
inline constexpr Platform::Template<AvatarFromPhotoDialogPresenter> k_avatarFromPhotoDialog{
    "AvatarFromPhotoDialog", BuildAvatarFromPhotoDialog};

} // namespace ZUB
