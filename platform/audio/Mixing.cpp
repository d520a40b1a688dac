#include "platform/audio/Mixing.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <utility>

namespace Platform::Detail
{
namespace
{

// Gain changes are ramped, because jumps would click.
constexpr float k_gainChange = 1 / (0.004F * Mixing::k_rate); // per sample, so a full fade takes 4 ms
// Music and ambience fade out more slowly, beneath the sound that replaces them.
constexpr float k_backgroundEnd = 1 / (0.6F * Mixing::k_rate);

bool IsBackground(const Voice& voice)
{
    return voice.group == AudioGroup::Music || voice.group == AudioGroup::Ambience;
}

} // namespace

Mixing::Mixing()
{
    constexpr std::size_t k_voices = 512; // reserved in advance, because the audio thread must not allocate memory
    constexpr std::size_t k_samples = 8192;
    for (auto* list : {&_changes, &_done, &_voices})
        list->reserve(k_voices);
    _background.reserve(k_samples);
}

void Mixing::Set(Voice voice)
{
    const std::lock_guard lock(_mutex);
    _done.clear();
    _changes.push_back(std::move(voice));
}

void Mixing::TakeChanges()
{
    const std::unique_lock lock(_mutex, std::try_to_lock);
    if (!lock)
        return; // the main thread holds the lock: the next callback takes the changes
    const auto over = std::ranges::partition(_voices, std::logical_not(), &Voice::isOver);
    std::ranges::move(over, std::back_inserter(_done));
    _voices.erase(over.begin(), over.end());
    for (Voice& change : _changes)
    {
        if (change.isNew)
        {
            // One-shot sounds start at full gain, to keep their attack. Loops fade in, because their start contains
            // the reverb of their end.
            if (!change.loops)
                change.gain = GainOf(change);
            _voices.push_back(std::move(change));
            continue;
        }
        const auto known = std::ranges::find(_voices, change.id, &Voice::id);
        if (known == _voices.end())
            continue; // the voice has ended meanwhile
        known->volume = change.clip ? change.volume : 0;
        known->loops = change.loops;
        known->pitch = change.pitch;
        known->group = change.group;
        known->pan = change.pan;
        if (!change.clip)
            known->id = 0; // the voice fades out, and no later change refers to it
    }
    std::ranges::move(_changes, std::back_inserter(_done));
    _changes.clear();
}

void Mixing::Fill(std::span<float> samples)
{
    TakeChanges();
    std::ranges::fill(samples, 0.0F);
    const bool isPaused = _isPaused;
    const bool fades = std::exchange(_wasPaused, isPaused) != isPaused;
    const bool isSilent = isPaused && !fades;
    _background.assign(samples.size(), 0.0F);
    for (Voice& voice : _voices)
        if (!voice.isOver && !(isSilent && voice.loops))
            voice.isOver = !Add(voice, IsBackground(voice) ? std::span(_background) : samples);
    _master.Mix(samples, _background);
    if (isSilent)
        std::ranges::fill(samples, 0.0F);
    if (fades)
        for (std::size_t i = 0; i < samples.size(); ++i)
        {
            const float share = static_cast<float>(i / 2) / static_cast<float>(samples.size() / 2);
            samples[i] *= isPaused ? 1 - share : share;
        }
}

// Constant-power panning.
std::array<float, 2> Mixing::GainOf(const Voice& voice) const
{
    const AudioGroup group = voice.group == AudioGroup::Ambience ? AudioGroup::Effects : voice.group;
    const float volume = voice.volume * _groupGains[static_cast<std::size_t>(group)];
    return {volume * std::sqrt(1 - voice.pan), volume * std::sqrt(1 + voice.pan)};
}

// Adds the voice to the samples. Returns false once the voice has ended.
bool Mixing::Add(Voice& voice, std::span<float> samples) const
{
    const AudioClip& clip = *voice.clip;
    const auto channels = static_cast<std::size_t>(clip.channels);
    const std::size_t length = clip.samples.size() / channels;
    const double step = static_cast<double>(voice.pitch) * clip.rate / k_rate;
    const std::array<float, 2> gain = GainOf(voice);
    const float change = voice.id == 0 && IsBackground(voice) ? k_backgroundEnd : k_gainChange;

    for (std::size_t i = 0; i + 1 < samples.size(); i += 2)
    {
        if (voice.position >= static_cast<double>(length))
        {
            if (!voice.loops)
                return false;
            voice.position = std::fmod(voice.position, static_cast<double>(length));
        }
        const auto first = static_cast<std::size_t>(voice.position);
        const std::size_t second = first + 1 < length ? first + 1 : voice.loops ? 0 : first;
        const auto share = static_cast<float>(voice.position - static_cast<double>(first));

        for (std::size_t side = 0; side < 2; ++side)
        {
            const std::size_t channel = side % channels;
            voice.gain[side] += std::clamp(gain[side] - voice.gain[side], -change, change);
            const float a = clip.samples[first * channels + channel];
            const float b = clip.samples[second * channels + channel];
            samples[i + side] += (a + (b - a) * share) / 32768 * voice.gain[side];
        }
        voice.position += step;
    }
    return voice.id != 0 || voice.gain[0] > 0 || voice.gain[1] > 0;
}

} // namespace Platform::Detail
