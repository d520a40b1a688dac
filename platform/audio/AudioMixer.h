#pragma once

#include "platform/audio/Mixing.h"
#include "platform/reactive/DisposableHandle.h"

#include <string_view>
#include <vector>

namespace Platform
{

class FrameLoop;

// Plays all AudioSources. Only one mixer exists at a time. Without a sound device it is silent, but sounds still end on
// time.
class AudioMixer
{
public:
    enum class Output : std::uint8_t
    {
        Device,
        Pull, // for tests and recordings, which call Fill
        None
    };
    explicit AudioMixer(FrameLoop& frames, Output output = Output::Device);
    ~AudioMixer();
    AudioMixer(const AudioMixer&) = delete;
    AudioMixer& operator=(const AudioMixer&) = delete;

    static AudioMixer& Current() { return *s_current; }
    static bool Exists() { return s_current != nullptr; }

    // "MusicVolume" and "EffectsVolume", in decibels: 0 leaves sounds as they are, -80 and less is silence. Throws
    // std::invalid_argument for other names.
    void SetParameter(std::string_view name, float decibels);

    // The audio callback: renders the next samples, interleaved stereo at 48 kHz.
    void Fill(std::span<float> samples) { _mixing.Fill(samples); }

private:
    friend class AudioSource;

    void OpenDevice();
    void CloseDevice();
    void ReopenLostDevice();
    void Set(Detail::Voice voice);

    static inline AudioMixer* s_current = nullptr;

    const Output _output;
    Detail::Mixing _mixing;
    double _time = 0; // seconds
    std::uint64_t _lastVoice = 0;
    unsigned _device = 0;
    std::vector<DisposableHandle> _hooks;
};

} // namespace Platform
