#include "platform/audio/AudioSource.h"

#include "platform/audio/AudioMixer.h"

#include <algorithm>

namespace Platform
{

void AudioSource::SetClip(std::shared_ptr<const AudioClip> clip)
{
    if (_clip == clip)
        return;
    Stop();
    _clip = std::move(clip);
}

void AudioSource::SetVolume(float volume)
{
    _volume = std::clamp(volume, 0.0F, 1.0F);
    UpdateVoice();
}

void AudioSource::SetPitch(float pitch)
{
    if (_voice)
    {
        _position = Position();
        _time = AudioMixer::Current()._time;
    }
    _pitch = std::clamp(pitch, 0.01F, 100.0F);
    UpdateVoice();
}

void AudioSource::SetPan(float pan)
{
    _pan = std::clamp(pan, -1.0F, 1.0F);
    UpdateVoice();
}

void AudioSource::SetGroup(AudioGroup group)
{
    _group = group;
    UpdateVoice();
}

void AudioSource::SetLoops(bool loops)
{
    _loops = loops;
    UpdateVoice();
}

void AudioSource::Play()
{
    Stop();
    if (!_clip || !IsActive() || !AudioMixer::Exists())
        return;
    AudioMixer& mixer = AudioMixer::Current();
    _voice = ++mixer._lastVoice;
    _position = 0;
    _time = mixer._time;
    UpdateVoice(true);
}

void AudioSource::Stop()
{
    if (_voice && AudioMixer::Exists())
        AudioMixer::Current().Set({.id = _voice});
    _voice = 0;
}

double AudioSource::Position() const { return _position + (AudioMixer::Current()._time - _time) * _pitch; }

bool AudioSource::IsPlaying() const
{
    return _voice && AudioMixer::Exists() && (_loops || Position() < _clip->Seconds());
}

void AudioSource::UpdateVoice(bool isNew) const
{
    if (IsPlaying())
        AudioMixer::Current().Set({_voice, _clip, isNew, _volume, _pitch, _group, _loops, _pan});
}

} // namespace Platform
