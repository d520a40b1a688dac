#pragma once

#include "platform/audio/AudioClip.h"
#include "platform/audio/Master.h"

#include <array>
#include <atomic>
#include <cstdint>
#include <mutex>
#include <span>
#include <vector>

namespace Platform
{

// Selects the mixer volume that applies to a sound.
enum class AudioGroup : std::uint8_t
{
    None, // only the source's own volume applies
    Music,
    Effects,
    Ambience // has the effects' volume, but is ducked under them like music
};

namespace Detail
{

struct Voice
{
    std::uint64_t id = 0;
    std::shared_ptr<const AudioClip> clip; // null stops the voice
    bool isNew = false;                    // true starts the voice, false updates it
    float volume = 1;
    float pitch = 1;
    AudioGroup group = AudioGroup::None;
    bool loops = false;
    float pan = 0; // stereo position: -1 is left, 1 right

    bool isOver = false;
    double position = 0;         // in samples of the clip
    std::array<float, 2> gain{}; // current gains of the left and right channels
};

// Mixes all voices. The audio thread pulls the samples, and gets changes from the main thread as copies. It never
// blocks, allocates or frees memory, because that would cause dropouts.
class Mixing
{
public:
    static constexpr int k_rate = 48000;

    Mixing();

    // For the main thread. Starts, updates or stops a voice.
    void Set(Voice voice);
    void SetGroupGain(AudioGroup group, float gain) { _groupGains[static_cast<std::size_t>(group)] = gain; }
    // Falls silent after a short fade-out. Loops then stand still, so that music still fits an ad's pictures or a
    // fight's clock afterwards. Other sounds go on unheard, and end on time.
    void SetPaused(bool isPaused) { _isPaused = isPaused; }

    // For the audio thread. Renders interleaved stereo.
    void Fill(std::span<float> samples);

private:
    void TakeChanges();
    bool Add(Voice& voice, std::span<float> samples) const;

    std::array<float, 2> GainOf(const Voice& voice) const;

    std::array<std::atomic<float>, 3> _groupGains{1, 1, 1}; // by group; Ambience uses the gain of Effects
    std::atomic<bool> _isPaused = false;
    bool _wasPaused = false; // in the last callback
    std::mutex _mutex;
    std::vector<Voice> _changes; // from the main thread to the audio thread
    std::vector<Voice> _done;    // from the audio thread to the main thread, which frees the clips
    std::vector<Voice> _voices;
    std::vector<float> _background; // samples of music and ambience, which are ducked under the effects
    Master _master;
};

} // namespace Detail
} // namespace Platform
