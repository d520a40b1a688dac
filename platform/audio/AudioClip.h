#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

namespace Platform
{

// A sound in memory, ready to be played.
struct AudioClip
{
    int rate = 48000; // Hz
    int channels = 1; // 1 or 2, interleaved
    std::vector<std::int16_t> samples;

    double Seconds() const { return static_cast<double>(samples.size()) / channels / rate; }
};

// Decodes Ogg Vorbis. Throws std::runtime_error that names the source when the bytes are damaged or the sound is too
// long. Thread-safe.
std::shared_ptr<const AudioClip> DecodeSound(std::string_view bytes, std::string_view source);

} // namespace Platform
