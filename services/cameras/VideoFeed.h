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

// The system's video devices, by the names that they have in /dev.
std::vector<std::string> VideoDevices();

// Pictures of a video device, taken on a thread of their own. One that can't be opened is logged and gives none.
std::unique_ptr<ICameraFeed> OpenVideoDevice(Platform::Jobs& jobs, const std::string& name, int width, int height);

// From how many cameras send pictures: two pixels in four bytes, brightness and colour in turns.
Platform::Pixels FromYuyv(std::span<const std::uint8_t> bytes, int width, int height, int bytesPerRow);

} // namespace ZUB
