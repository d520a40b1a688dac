#include "services/cameras/VideoFeed.h"

#include "platform/base/Jobs.h"
#include "platform/base/Log.h"
#include "platform/pictures/Texture.h"
#include "platform/pixels/Pixels.h"

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <chrono>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <linux/videodev2.h>
#include <mutex>
#include <poll.h>
#include <stdexcept>
#include <sys/ioctl.h>
#include <sys/mman.h>
#include <system_error>
#include <thread>
#include <unistd.h>

namespace ZUB
{
namespace
{

using Platform::Pixels;

// A V4L2 device that streams frames into memory-mapped buffers.
class VideoDevice
{
public:
    VideoDevice(const std::string& path, int width, int height) : _file(open(path.c_str(), O_RDWR | O_CLOEXEC))
    {
        try
        {
            if (_file < 0)
                throw std::system_error(errno, std::generic_category(), path);
            ChooseFormat(width, height);
            ShareMemory();
            int type = V4L2_BUF_TYPE_VIDEO_CAPTURE;
            Do(VIDIOC_STREAMON, &type);
        }
        catch (...)
        {
            Close();
            throw;
        }
    }
    ~VideoDevice() { Close(); }
    VideoDevice(const VideoDevice&) = delete;
    VideoDevice& operator=(const VideoDevice&) = delete;

    // Waits for the next frame, and passes its bytes to `take`. False on timeout.
    template <typename Take>
    bool Next(const Take& take)
    {
        constexpr int k_timeout = 200; // ms
        pollfd ready{_file, POLLIN, 0};
        if (poll(&ready, 1, k_timeout) <= 0)
            return false;
        v4l2_buffer buffer = BufferOf(0);
        Do(VIDIOC_DQBUF, &buffer);
        const std::span<std::uint8_t> memory = _memory.at(buffer.index);
        take(std::span<const std::uint8_t>(memory.first(std::min<std::size_t>(buffer.bytesused, memory.size()))));
        Do(VIDIOC_QBUF, &buffer);
        return true;
    }

    Pixels Decode(std::span<const std::uint8_t> bytes) const
    {
        const v4l2_pix_format& format = _format.fmt.pix;
        if (format.pixelformat == V4L2_PIX_FMT_MJPEG)
            return Platform::DecodeImage(
                {reinterpret_cast<const char*>(bytes.data()), bytes.size()}, "the camera's picture");
        return FromYuyv(
            bytes, static_cast<int>(format.width), static_cast<int>(format.height),
            static_cast<int>(format.bytesperline));
    }

private:
    void Do(unsigned long request, void* argument) const
    {
        while (ioctl(_file, request, argument) != 0)
            if (errno != EINTR)
                throw std::system_error(errno, std::generic_category(), "the camera refuses");
    }

    void ChooseFormat(int width, int height)
    {
        for (const std::uint32_t kind : {V4L2_PIX_FMT_YUYV, V4L2_PIX_FMT_MJPEG})
        {
            _format = {.type = V4L2_BUF_TYPE_VIDEO_CAPTURE};
            _format.fmt.pix.width = static_cast<std::uint32_t>(width);
            _format.fmt.pix.height = static_cast<std::uint32_t>(height);
            _format.fmt.pix.pixelformat = kind;
            Do(VIDIOC_S_FMT, &_format); // the driver changes it to the nearest format that it supports
            if (_format.fmt.pix.pixelformat == kind)
                return;
        }
        throw std::runtime_error("the camera sends pictures in no form that is known");
    }

    static v4l2_buffer BufferOf(std::uint32_t index)
    {
        return {.index = index, .type = V4L2_BUF_TYPE_VIDEO_CAPTURE, .memory = V4L2_MEMORY_MMAP};
    }

    void ShareMemory()
    {
        v4l2_requestbuffers request{.count = 4, .type = V4L2_BUF_TYPE_VIDEO_CAPTURE, .memory = V4L2_MEMORY_MMAP};
        Do(VIDIOC_REQBUFS, &request);
        for (std::uint32_t i = 0; i < request.count; i++)
        {
            v4l2_buffer buffer = BufferOf(i);
            Do(VIDIOC_QUERYBUF, &buffer);
            void* const memory =
                mmap(nullptr, buffer.length, PROT_READ | PROT_WRITE, MAP_SHARED, _file, buffer.m.offset);
            if (memory == MAP_FAILED)
                throw std::system_error(errno, std::generic_category(), "the camera shares no memory");
            _memory.emplace_back(static_cast<std::uint8_t*>(memory), buffer.length);
            Do(VIDIOC_QBUF, &buffer);
        }
    }

    void Close()
    {
        for (const auto& memory : _memory)
            munmap(memory.data(), memory.size());
        if (_file >= 0)
            close(_file); // also stops the stream
    }

    int _file;
    v4l2_format _format{};
    std::vector<std::span<std::uint8_t>> _memory;
};

class VideoFeed final : public ICameraFeed
{
public:
    VideoFeed(std::string path, int width, int height)
        : _thread([this, path = std::move(path), width, height] { Run(path, width, height); })
    {}
    ~VideoFeed() override
    {
        _hasEnded = true;
        _thread.join();
    }

    std::shared_ptr<const CameraFrame> TakeFrame() override
    {
        const std::scoped_lock lock(_mutex);
        return std::exchange(_newest, nullptr);
    }
    bool HasFailed() const override { return _hasFailed; }
    void SetPlaying(bool isPlaying) override { _isPlaying = isPlaying; }

private:
    void Run(const std::string& path, int width, int height)
    {
        try
        {
            const auto device = Open(path, width, height);
            while (!_hasEnded)
                device->Next([&](std::span<const std::uint8_t> bytes) {
                    if (_isPlaying && !_hasEnded)
                        Show(*device, bytes);
                });
        }
        catch (const std::exception& failure)
        {
            Platform::Log::Warning("The camera gives no pictures: " + std::string(failure.what()));
            _hasFailed = true;
        }
    }

    // Retries while the device is busy, because its last user may still be closing it.
    std::unique_ptr<VideoDevice> Open(const std::string& path, int width, int height) const
    {
        constexpr int k_tries = 20;
        for (int i = 1;; i++)
            try
            {
                return std::make_unique<VideoDevice>(path, width, height);
            }
            catch (const std::system_error& failure)
            {
                if (failure.code().value() != EBUSY || i == k_tries || _hasEnded)
                    throw;
                std::this_thread::sleep_for(std::chrono::milliseconds(50));
            }
    }

    void Show(const VideoDevice& device, std::span<const std::uint8_t> bytes)
    {
        std::shared_ptr<const CameraFrame> frame;
        try
        {
            const auto pixels = std::make_shared<const Pixels>(device.Decode(bytes));
            frame = std::make_shared<const CameraFrame>(pixels, Platform::Texture::FromFrame(*pixels));
        }
        catch (const std::runtime_error&) // a corrupt frame; the next one comes soon
        {
            return;
        }
        const std::scoped_lock lock(_mutex);
        _newest = std::move(frame);
    }

    std::mutex _mutex;
    std::shared_ptr<const CameraFrame> _newest;
    std::atomic<bool> _isPlaying = true;
    std::atomic<bool> _hasEnded = false;
    std::atomic<bool> _hasFailed = false;
    std::thread _thread; // declared last, because it uses the other members
};

// Closes the camera in the background, because that takes a moment.
class PatientFeed final : public ICameraFeed
{
public:
    PatientFeed(Platform::Jobs& jobs, std::shared_ptr<VideoFeed> feed) : _jobs(jobs), _feed(std::move(feed)) {}
    ~PatientFeed() override
    {
        _feed->SetPlaying(false);
        _jobs.InBackground([feed = std::move(_feed)]() mutable { feed.reset(); });
    }

    std::shared_ptr<const CameraFrame> TakeFrame() override { return _feed->TakeFrame(); }
    bool HasFailed() const override { return _feed->HasFailed(); }
    void SetPlaying(bool isPlaying) override { _feed->SetPlaying(isPlaying); }

private:
    Platform::Jobs& _jobs;
    std::shared_ptr<VideoFeed> _feed;
};

} // namespace

std::vector<std::string> VideoDevices()
{
    // Reads sysfs, because opening the devices would wake them up. A camera's images come from the node with index 0;
    // its other nodes carry metadata.
    std::vector<std::string> names;
    std::error_code failure;
    for (const auto& entry : std::filesystem::directory_iterator("/sys/class/video4linux", failure))
    {
        int index = -1;
        std::ifstream(entry.path() / "index") >> index;
        if (index == 0)
            names.push_back(entry.path().filename());
    }
    std::ranges::sort(names);
    return names;
}

std::unique_ptr<ICameraFeed> OpenVideoDevice(Platform::Jobs& jobs, const std::string& name, int width, int height)
{
    return std::make_unique<PatientFeed>(jobs, std::make_shared<VideoFeed>("/dev/" + name, width, height));
}

Pixels FromYuyv(std::span<const std::uint8_t> bytes, int width, int height, int bytesPerRow)
{
    const auto row = static_cast<std::size_t>(std::max(bytesPerRow, 2 * width));
    if (width < 2 || height < 1 || bytes.size() < row * static_cast<std::size_t>(height))
        throw std::runtime_error("The camera's picture isn't whole");
    Pixels pixels{width, height, std::vector<std::uint8_t>(std::size_t{4} * width * height, 255)};
    const auto limited = [](int value) { return static_cast<std::uint8_t>(std::clamp(value >> 8, 0, 255)); };
    for (int y = 0; y < height; y++)
    {
        const std::uint8_t* from = bytes.data() + row * static_cast<std::size_t>(y);
        std::uint8_t* to = pixels.rgba.data() + std::size_t{4} * width * y;
        for (int x = 0; x + 1 < width; x += 2, from += 4)
            for (const int brightness : {from[0], from[2]})
            {
                // Converts YUV to RGB by ITU-R BT.601, in units of 1/256.
                const int light = 298 * (brightness - 16) + 128;
                const int blue = from[1] - 128;
                const int red = from[3] - 128;
                to[0] = limited(light + 409 * red);
                to[1] = limited(light - 100 * blue - 208 * red);
                to[2] = limited(light + 516 * blue);
                to += 4;
            }
    }
    return pixels;
}

} // namespace ZUB
