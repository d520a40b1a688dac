#pragma once

#include "services/Camera.h"

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace Platform
{
class Jobs;
}

namespace ZUB
{

// The names of the system's video devices in /dev.
std::vector<std::string> VideoDevices();

// Captures frames from a video device on a thread of its own. If the device can't be opened, this is logged, and no
// frames come.
std::unique_ptr<ICameraFeed> OpenVideoDevice(Platform::Jobs& jobs, const std::string& name, int width, int height);

// Converts YUYV (YUV 4:2:2), which many cameras send: two pixels in four bytes.
Platform::Pixels FromYuyv(std::span<const std::uint8_t> bytes, int width, int height, int bytesPerRow);

} // namespace ZUB
