#include "platform/audio/Recording.h"

#include "platform/audio/AudioMixer.h"
#include "platform/base/File.h"
#include "platform/frame/FrameLoop.h"

#include <cmath>

namespace Platform
{

constexpr std::uint32_t k_rate = Detail::Mixing::k_rate;

Recording::Recording(FrameLoop& frames, AudioMixer& mixer)
    : _listening(frames.On(FrameEvent::PostLateUpdate, [this, &frames, &mixer] {
          _time += frames.UnscaledFrameDuration();
          std::vector<float> heard(2 * static_cast<std::size_t>(std::lround(_time * k_rate)) - _samples.size());
          mixer.Fill(heard);
          for (const float sample : heard)
              _samples.push_back(static_cast<std::int16_t>(std::lround(32767 * sample)));
      }))
{}

void Recording::Save(const std::string& path) const
{
    std::string file;
    const auto add = [&file](std::uint32_t number, int bytes) {
        for (int i = 0; i < bytes; ++i)
            file += static_cast<char>(number >> (8 * i));
    };
    constexpr std::uint32_t k_frame = 2 * sizeof(std::int16_t);
    const auto length = static_cast<std::uint32_t>(_samples.size() * sizeof(std::int16_t));
    file += "RIFF";
    add(36 + length, 4);
    file += "WAVEfmt ";
    add(16, 4);
    add(1, 2); // PCM
    add(2, 2); // channels
    add(k_rate, 4);
    add(k_rate * k_frame, 4);
    add(k_frame, 2);
    add(16, 2);
    file += "data";
    add(length, 4);
    file.append(reinterpret_cast<const char*>(_samples.data()), length);
    WriteFile(path, file);
}

} // namespace Platform
