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

// Which of the mixer's volumes counts for a sound.
enum class AudioGroup : std::uint8_t
{
    None, // only its own
    Music,
    Effects,
    Surroundings // have the effects' volume, but make room for them, as music does
};

namespace Detail
{

struct Voice
{
    std::uint64_t id = 0;
    std::shared_ptr<const AudioClip> clip; // null ends the voice
    bool isNew = false;                    // begins with this
    float volume = 1;
    float pitch = 1;
    AudioGroup group = AudioGroup::None;
    bool loops = false;
    float place = 0; // from -1, left, to 1, right

    bool isOver = false;
    double position = 0;         // in samples of the clip
    std::array<float, 2> gain{}; // as each ear hears it now
};

// Adds all voices up. The sound device pulls samples on a thread of its own; what the game wants reaches it as copies.
// That thread neither waits for the game nor asks for memory or frees any: each of these would be heard one day.
class Mixing
{
public:
    static constexpr int k_rate = 48000;

    Mixing();

    // For the main thread. A voice that is heard takes the new volume, pitch, place and group.
    void Set(Voice voice);
    void SetGroupGain(AudioGroup group, float gain) { _groupGains[static_cast<std::size_t>(group)] = gain; }

    // For the device's thread: two channels, whose samples alternate.
    void Fill(std::span<float> samples);

private:
    void TakeChanges();
    bool Add(Voice& voice, std::span<float> samples) const;

    std::array<float, 2> GainOf(const Voice& voice) const;

    std::array<std::atomic<float>, 3> _groupGains{1, 1, 1}; // surroundings have none of their own
    std::mutex _mutex;
    std::vector<Voice> _changes; // for the device's thread
    std::vector<Voice> _done;    // for the main one, which frees their clips
    std::vector<Voice> _voices;
    std::vector<float> _background; // makes room
    Master _master;
};

} // namespace Detail
} // namespace Platform
