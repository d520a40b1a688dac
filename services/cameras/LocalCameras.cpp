#include "services/cameras/LocalCameras.h"

#include "platform/base/File.h"
#include "platform/base/Jobs.h"
#include "platform/base/Log.h"
#include "platform/pictures/Texture.h"
#include "platform/pixels/Pixels.h"
#include "services/cameras/PhotoOrientation.h"
#include "services/cameras/VideoFeed.h"

#include <algorithm>
#include <mutex>

namespace ZUB
{
namespace
{

using Platform::Pixels;

// Downscales with a box filter: each pixel is the mean of the source pixels that it covers.
Pixels Shrunk(const Pixels& pixels, int longestSide)
{
    const int side = std::max(pixels.width, pixels.height);
    if (side <= longestSide)
        return pixels;
    const auto shorter = [&](int length) { return std::max(length * longestSide / side, 1); };
    Pixels small{shorter(pixels.width), shorter(pixels.height), {}};
    small.rgba.reserve(std::size_t{4} * small.width * small.height);
    for (int y = 0; y < small.height; y++)
    {
        const int top = y * pixels.height / small.height;
        const int bottom = (y + 1) * pixels.height / small.height;
        for (int x = 0; x < small.width; x++)
        {
            const int left = x * pixels.width / small.width;
            const int right = (x + 1) * pixels.width / small.width;
            std::array<unsigned, 4> sum{};
            for (int row = top; row < bottom; row++)
            {
                const std::uint8_t* pixel = &pixels.rgba[(static_cast<std::size_t>(row) * pixels.width + left) * 4];
                for (int i = 0; i < 4 * (right - left); i++)
                    sum[static_cast<std::size_t>(i % 4)] += pixel[i];
            }
            for (const unsigned channel : sum)
                small.rgba.push_back(
                    static_cast<std::uint8_t>(channel / static_cast<unsigned>((right - left) * (bottom - top))));
        }
    }
    return small;
}

// Shows an image file: a single frame, decoded on a worker thread.
class PictureFeed final : public ICameraFeed
{
public:
    PictureFeed(Platform::Jobs& jobs, std::string path, int longestSide)
    {
        jobs.InBackground([path = std::move(path), longestSide, weak = std::weak_ptr(_state)] {
            if (weak.expired())
                return;
            auto frame = Load(path, longestSide);
            if (const auto state = weak.lock())
            {
                const std::scoped_lock lock(state->mutex);
                state->hasFailed = !frame;
                state->frame = std::move(frame);
            }
        });
    }

    std::shared_ptr<const CameraFrame> TakeFrame() override
    {
        const std::scoped_lock lock(_state->mutex);
        return std::exchange(_state->frame, nullptr);
    }
    bool HasFailed() const override
    {
        const std::scoped_lock lock(_state->mutex);
        return _state->hasFailed;
    }
    void SetPlaying(bool) override {}

private:
    struct State
    {
        std::mutex mutex;
        std::shared_ptr<const CameraFrame> frame;
        bool hasFailed = false;
    };

    static std::shared_ptr<const CameraFrame> Load(const std::string& path, int longestSide)
    {
        try
        {
            const std::string file = Platform::ReadFile(path);
            const auto [isFlipped, rotation] = OrientationOf(file);
            const auto pixels =
                std::make_shared<const Pixels>(Shrunk(Platform::DecodeImage(file, "The picture"), longestSide));
            return std::make_shared<const CameraFrame>(
                pixels, Platform::Texture::FromPixels(*pixels), rotation, isFlipped);
        }
        catch (const std::runtime_error& failure)
        {
            Platform::Log::Warning("The picture can't stand in for a camera: " + std::string(failure.what()));
            return nullptr;
        }
    }

    std::shared_ptr<State> _state = std::make_shared<State>();
};

CameraDevice PictureOf(const std::string& path) { return {.name = path, .isPicture = true}; }

} // namespace

void LocalCameras::SetPicture(std::string path)
{
    _picture = std::move(path);
    _added.OnNext(PictureOf(_picture));
}

void LocalCameras::DropPicture(const std::string& path)
{
    if (_added.HasObservers())
        SetPicture(path);
}

std::vector<CameraDevice> LocalCameras::Devices()
{
    std::vector<CameraDevice> devices;
    for (std::string& name : VideoDevices())
        devices.push_back({.name = std::move(name), .isFrontFacing = true}); // webcams usually face the user
    if (!_picture.empty())
        devices.push_back(PictureOf(_picture));
    return devices;
}

std::unique_ptr<ICameraFeed> LocalCameras::Open(const std::string& name, int width, int height)
{
    if (!name.empty() && name == _picture)
        return std::make_unique<PictureFeed>(_jobs, _picture, std::max({width, height, 1}));
    const auto devices = VideoDevices();
    return std::ranges::find(devices, name) == devices.end() ? nullptr : OpenVideoDevice(_jobs, name, width, height);
}

} // namespace ZUB
