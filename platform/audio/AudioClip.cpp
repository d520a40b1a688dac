#include "platform/audio/AudioClip.h"

#include "platform/base/Text.h"

#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace Platform
{
namespace
{

constexpr std::size_t k_maxSamples = std::size_t{64} << 20;

struct Reader
{
    std::string_view bytes;
    std::size_t place = 0;

    static std::size_t Read(void* target, std::size_t size, std::size_t count, void* self)
    {
        auto& reader = *static_cast<Reader*>(self);
        const std::size_t length = std::min(size * count, reader.bytes.size() - reader.place);
        std::memcpy(target, reader.bytes.data() + reader.place, length);
        reader.place += length;
        return size ? length / size : 0;
    }
};

// A decoder that can't seek, so that it reads even a damaged file only once, from start to end.
struct Stream
{
    Stream(Reader& reader) : isOpen(ov_open_callbacks(&reader, &file, nullptr, 0, {Reader::Read}) == 0) {}
    ~Stream()
    {
        if (isOpen)
            ov_clear(&file);
    }
    Stream(const Stream&) = delete;
    Stream& operator=(const Stream&) = delete;

    OggVorbis_File file{};
    bool isOpen;
};

} // namespace

std::shared_ptr<const AudioClip> DecodeSound(std::string_view bytes, std::string_view source)
{
    const auto require = [source](bool holds, std::string_view problem) {
        if (!holds)
            throw std::runtime_error(Format("{0} {1}", source, problem));
    };

    Reader reader{bytes};
    Stream stream(reader);
    require(stream.isOpen, "is no sound.");

    auto clip = std::make_shared<AudioClip>();
    int section = -1;
    while (true)
    {
        char buffer[4096];
        int current = 0;
        const long length = ov_read(&stream.file, buffer, sizeof buffer, 0, sizeof(std::int16_t), 1, &current);
        if (length == 0)
            break;
        require(length > 0, "is a damaged sound.");
        if (current != section)
        {
            require(section == -1, "holds more than one sound.");
            section = current;
            const vorbis_info* info = ov_info(&stream.file, -1);
            clip->channels = info->channels;
            clip->rate = static_cast<int>(info->rate);
            require(clip->channels == 1 || clip->channels == 2, "has neither one channel nor two.");
            require(clip->rate >= 8000 && clip->rate <= 192000, "has an unusual sample rate.");
        }
        const std::size_t former = clip->samples.size();
        const std::size_t added = static_cast<std::size_t>(length) / sizeof(std::int16_t);
        require(former + added <= k_maxSamples, "is too long.");
        clip->samples.resize(former + added);
        std::memcpy(clip->samples.data() + former, buffer, added * sizeof(std::int16_t));
    }
    require(!clip->samples.empty(), "is empty.");
    return clip;
}

} // namespace Platform
