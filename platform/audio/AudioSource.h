#pragma once

#include "platform/audio/Mixing.h"
#include "platform/scene/Component.h"
#include "platform/tween/Property.h"

#include <memory>

namespace Platform
{

// Plays a clip, one instance at a time. Stops when its object is disabled or destroyed. Does nothing without an
// AudioMixer.
class AudioSource : public Component
{
public:
    void SetClip(std::shared_ptr<const AudioClip> clip); // stops the previous clip
    float Volume() const { return _volume; }
    void SetVolume(float volume); // from 0 to 1
    float Pitch() const { return _pitch; }
    void SetPitch(float pitch); // 2 is an octave higher, and twice as fast
    void SetPan(float pan);     // stereo position: -1 is left, 1 right
    void SetGroup(AudioGroup group);
    void SetLoops(bool loops);

    void Play(); // from the start
    void Stop();
    // Depends only on frame time, so it also works without a sound device.
    bool IsPlaying() const;

protected:
    void OnDisable() override { Stop(); }

private:
    double Position() const;
    void UpdateVoice(bool isNew = false) const;

    std::shared_ptr<const AudioClip> _clip;
    float _volume = 1;
    float _pitch = 1;
    float _pan = 0;
    AudioGroup _group = AudioGroup::Effects;
    bool _loops = false;

    std::uint64_t _voice = 0; // 0 when stopped
    double _position = 0;     // seconds into the clip, at mixer time _time
    double _time = 0;
};

inline constexpr Property<AudioSource, float> k_volume{
    {0},
    [](const AudioSource& source) { return source.Volume(); },
    [](AudioSource& source, const float& value) { source.SetVolume(value); }};

} // namespace Platform
