#pragma once

#include "platform/audio/Mixing.h"
#include "platform/reactive/DisposableHandle.h"

#include <string_view>
#include <vector>

namespace Platform
{

class FrameLoop;

// Plays the sounds of all sources. There is one at a time. Without a sound device nothing is heard, but time goes on.
class AudioMixer
{
public:
    enum class Output : std::uint8_t
    {
        Device,
        Pull, // for tests, which call Fill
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

    // What is heard next: two channels at 48 kHz, whose samples alternate. Called by the device.
    void Fill(std::span<float> samples) { _mixing.Fill(samples); }

private:
    friend class AudioSource;

    void OpenDevice();
    void Set(Detail::Voice voice);
    void SetPaused(bool isPaused);

    static inline AudioMixer* s_current = nullptr;

    Detail::Mixing _mixing;
    double _time = 0; // seconds in which sounds went on
    std::uint64_t _lastVoice = 0;
    unsigned _device = 0;
    bool _isHeard = true;
    bool _isPaused = false;
    std::vector<DisposableHandle> _hooks;
};

} // namespace Platform
