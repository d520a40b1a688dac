#pragma once

#include "platform/async/Task.h"
#include "platform/reactive/SharedList.h"
#include "platform/reactive/Stream.h"

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

namespace Platform
{
struct Pixels;
class Texture;
} // namespace Platform

namespace ZUB
{

struct CameraDevice
{
    std::string name;
    bool isFrontFacing = false; // faces the player, so the preview is mirrored
    bool isPicture = false;     // an image file instead of a camera; used first, because the player chose it
};
// The index of the camera to start with: an image file, else a front-facing one, else the first. -1 if there is none.
int FirstCamera(const std::vector<CameraDevice>& devices);

// A frame as the camera delivers it.
struct CameraFrame
{
    std::shared_ptr<const Platform::Pixels> pixels;
    std::shared_ptr<const Platform::Texture> texture; // the same image, for display
    int rotation = 0;                  // clockwise degrees that make the image upright: 0, 90, 180 or 270
    bool isVerticallyMirrored = false; // flip the image before rotating it
};
Platform::Pixels Upright(const CameraFrame& frame);
// Encodes the frame as an upright PNG. Takes up to a few tenths of a second, so call it on a worker thread.
Platform::SharedList<std::byte> EncodePhoto(const CameraFrame& frame);

// An open camera. The destructor closes it.
class ICameraFeed
{
public:
    virtual ~ICameraFeed() = default;

    // The newest frame; null if it has been taken already.
    virtual std::shared_ptr<const CameraFrame> TakeFrame() = 0;
    // True if no more frames will come: the device is gone, or the file isn't an image.
    virtual bool HasFailed() const = 0;
    // Cameras start out playing. While paused, they deliver no frames.
    virtual void SetPlaying(bool isPlaying) = 0;
};

// The device's cameras.
class ICameras
{
public:
    virtual ~ICameras() = default;

    virtual bool HasPermission() const = 0;
    // Completes with the player's answer, or false if there is none.
    virtual Platform::Task<bool> RequestPermission() = 0;

    virtual std::vector<CameraDevice> Devices() = 0;
    // A camera that was just added to the devices and should be used at once.
    virtual Platform::IStream<CameraDevice>& Added() = 0;
    // Requests a frame size in pixels; the camera may deliver another. Null if the camera is gone.
    virtual std::unique_ptr<ICameraFeed> Open(const std::string& name, int width, int height) = 0;
};

} // namespace ZUB
