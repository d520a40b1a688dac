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
    bool isFrontFacing = false; // looks at the player, who expects a mirror
    bool isPicture = false;     // a file that stands in for a camera: whoever gave it wants it used
};
// The one to begin with: a picture, else a camera that looks at the player, else the first. -1 when there is none.
int FirstCamera(const std::vector<CameraDevice>& devices);

// A picture as a camera delivers it.
struct CameraFrame
{
    std::shared_ptr<const Platform::Pixels> pixels;
    std::shared_ptr<const Platform::Texture> texture; // the same, to be shown
    int rotation = 0;                                 // turned clockwise by 0, 90, 180 or 270 degrees, it is upright
    bool isVerticallyMirrored = false;                // as it comes: it is flipped first, then turned
};
Platform::Pixels Upright(const CameraFrame& frame);
// A PNG of it, upright. Takes up to some tenths of a second: a worker's job.
Platform::SharedList<std::byte> EncodePhoto(const CameraFrame& frame);

// A camera that is switched on, until this is destroyed.
class ICameraFeed
{
public:
    virtual ~ICameraFeed() = default;

    // The newest picture, once: null until another one has come.
    virtual std::shared_ptr<const CameraFrame> TakeFrame() = 0;
    // It will give none any more: the device has gone, or the file is no picture.
    virtual bool HasFailed() const = 0;
    // A camera that pauses takes no pictures. It starts playing.
    virtual void SetPlaying(bool isPlaying) = 0;
};

// The device's cameras.
class ICameras
{
public:
    virtual ~ICameras() = default;

    virtual bool HasPermission() const = 0;
    // Ends with the player's answer; one that never comes counts as no.
    virtual Platform::Task<bool> RequestPermission() = 0;

    virtual std::vector<CameraDevice> Devices() = 0;
    // One that has just come, is among the devices now, and is to be used at once.
    virtual Platform::IStream<CameraDevice>& Added() = 0;
    // Its pictures are about as large as that, in pixels. Null for a camera that has gone.
    virtual std::unique_ptr<ICameraFeed> Open(const std::string& name, int width, int height) = 0;
};

} // namespace ZUB
