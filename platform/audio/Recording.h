#pragma once

#include "platform/reactive/DisposableHandle.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Platform
{

class AudioMixer;
class FrameLoop;

// Writes down what is heard, frame by frame, for those who look at it later. The mixer's output is Pull.
class Recording
{
public:
    Recording(FrameLoop& frames, AudioMixer& mixer);

    void Save(const std::string& path) const; // as a WAV file

private:
    std::vector<std::int16_t> _samples;
    double _time = 0; // s
    DisposableHandle _listening;
};

} // namespace Platform
