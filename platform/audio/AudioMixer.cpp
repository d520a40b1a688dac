#include "platform/audio/AudioMixer.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/frame/FrameLoop.h"

#include <SDL2/SDL.h>

#include <cmath>
#include <stdexcept>

namespace Platform
{
namespace
{

AudioGroup GroupOf(std::string_view parameter)
{
    if (parameter == "MusicVolume")
        return AudioGroup::Music;
    if (parameter == "EffectsVolume")
        return AudioGroup::Effects;
    throw std::invalid_argument(Format("The audio mixer has no parameter \"{0}\".", parameter));
}

} // namespace

AudioMixer::AudioMixer(FrameLoop& frames, Output output) : _output(output)
{
    s_current = this;
    if (output == Output::Device)
    {
        OpenDevice();
        if (!_device)
            Log::Info(Format("There is no sound: {0}", SDL_GetError()));
        _hooks.push_back(frames.On(FrameEvent::FocusGained, [this] { ReopenLostDevice(); }));
    }
    _hooks.push_back(frames.On(FrameEvent::Update, [this, &frames] { _time += frames.UnscaledFrameDuration(); }));
    // Pausing the device instead would click.
    _hooks.push_back(frames.On(FrameEvent::Paused, [this] { _mixing.SetPaused(true); }));
    _hooks.push_back(frames.On(FrameEvent::Resumed, [this] { _mixing.SetPaused(false); }));
}

AudioMixer::~AudioMixer()
{
    CloseDevice();
    s_current = nullptr;
}

void AudioMixer::CloseDevice()
{
    if (!_device)
        return;
    SDL_CloseAudioDevice(std::exchange(_device, 0));
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// Needed if the sound server has restarted, or has started after the client.
void AudioMixer::ReopenLostDevice()
{
    if (_device && SDL_GetAudioDeviceStatus(_device) != SDL_AUDIO_STOPPED)
        return;
    CloseDevice();
    OpenDevice();
}

void AudioMixer::OpenDevice()
{
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
        return;

    SDL_AudioSpec wanted{};
    wanted.freq = Detail::Mixing::k_rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024; // 21 ms of latency; with half as many samples, sound breaks up on a busy machine
    wanted.userdata = this;
    wanted.callback = [](void* mixer, Uint8* bytes, int length) {
        static_cast<AudioMixer*>(mixer)->Fill(
            {reinterpret_cast<float*>(bytes), static_cast<std::size_t>(length) / sizeof(float)});
    };
    // Without this check, ALSA floods the console with errors when there is no device.
    if (SDL_GetNumAudioDevices(0) != 0)
        _device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    else
        SDL_SetError("no device");
    if (!_device)
        return SDL_QuitSubSystem(SDL_INIT_AUDIO);
    SDL_PauseAudioDevice(_device, 0);
}

void AudioMixer::Set(Detail::Voice voice)
{
    const bool isPulled = _device || _output == Output::Pull;
    if (!isPulled && voice.isNew && !voice.loops)
        return;
    _mixing.Set(std::move(voice));
    if (!isPulled)
        _mixing.Fill({}); // there is no audio thread to apply the change, but music must play once a device appears
}

void AudioMixer::SetParameter(std::string_view name, float decibels)
{
    _mixing.SetGroupGain(GroupOf(name), decibels <= -80 ? 0 : std::pow(10.0F, decibels / 20));
}

} // namespace Platform
