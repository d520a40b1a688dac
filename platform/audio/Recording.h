#pragma once

#include "platform/reactive/DisposableHandle.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Platform
{

class AudioMixer;
class FrameLoop;

// Records the mixer's output into memory, frame by frame. The mixer's Output must be Pull.
class Recording
{
public:
    Recording(FrameLoop& frames, AudioMixer& mixer);

    void Save(const std::string& path) const; // as a WAV file

private:
    std::vector<std::int16_t> _samples;
    double _time = 0; // seconds recorded
    DisposableHandle _listening;
};

} // namespace Platform
