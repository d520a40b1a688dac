#pragma once

#include <array>
#include <cstddef>
#include <span>

namespace Platform::Detail
{

// The master bus: ducks music and ambience under loud effects, then applies a look-ahead limiter, so that nothing
// clips. The look-ahead adds 2 ms of latency.
class Master
{
public:
    // Mixes the background into the samples, all interleaved stereo.
    void Mix(std::span<float> samples, std::span<const float> background);

private:
    static constexpr std::size_t k_ahead = 96; // samples of look-ahead
    using Both = std::array<float, 2>;

    float BackgroundGain(const Both& effects);
    float Limit(const Both& sum);

    float _effects = 0;     // peak envelope of the effects
    float _duckingGain = 1; // for music and ambience
    std::array<Both, k_ahead> _lookAhead{};
    std::size_t _next = 0;
    float _gain = 1;
    float _wanted = 1;            // the lowest gain needed within the look-ahead
    float _fall = 0;              // gain reduction per sample
    std::size_t _holdSamples = 0; // samples until the last peak has left the look-ahead
};

} // namespace Platform::Detail
