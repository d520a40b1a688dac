#pragma once

#include "platform/reactive/Subject.h"
#include "services/Camera.h"

#include <string>

namespace Platform
{
class Jobs;
}

namespace ZUB
{

// The system's video devices, and an image file that simulates a camera. No permission is needed.
class LocalCameras final : public ICameras
{
public:
    explicit LocalCameras(Platform::Jobs& jobs) : _jobs(jobs) {}

    // Uses a PNG or JPEG file as the camera from now on.
    void SetPicture(std::string path);
    // For a file dropped onto the window: like SetPicture, but ignored unless somebody observes Added().
    void DropPicture(const std::string& path);

    bool HasPermission() const override { return true; }
    Platform::Task<bool> RequestPermission() override { return Platform::Task<bool>::FromResult(true); }
    std::vector<CameraDevice> Devices() override;
    Platform::IStream<CameraDevice>& Added() override { return _added; }
    std::unique_ptr<ICameraFeed> Open(const std::string& name, int width, int height) override;

private:
    Platform::Jobs& _jobs;
    std::string _picture; // the image file's path
    Platform::Subject<CameraDevice> _added;
};

} // namespace ZUB
