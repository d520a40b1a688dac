#include "platform/audio/Master.h"

#include "platform/audio/Mixing.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Platform::Detail
{
namespace
{

constexpr float k_ceiling = 0.89F; // -1 dB: headroom for inter-sample peaks

float PeakOf(const std::array<float, 2>& both) { return std::max(std::abs(both[0]), std::abs(both[1])); }

// Smoothing factor per sample for a time constant in seconds.
constexpr float Within(float seconds) { return 1 / (seconds * Mixing::k_rate); }

} // namespace

void Master::Mix(std::span<float> samples, std::span<const float> background)
{
    for (std::size_t i = 0; i + 1 < samples.size(); i += 2)
    {
        const float room = BackgroundGain({samples[i], samples[i + 1]});
        const Both sum{samples[i] + room * background[i], samples[i + 1] + room * background[i + 1]};
        const float gain = Limit(sum);
        const Both heard = std::exchange(_lookAhead[_next], sum);
        _next = (_next + 1) % k_ahead;
        samples[i] = gain * heard[0];
        samples[i + 1] = gain * heard[1];
    }
}

float Master::BackgroundGain(const Both& effects)
{
    constexpr float k_quiet = 0.2F; // peaks up to this, such as footsteps, don't duck the background
    constexpr float k_loud = 0.45F;
    constexpr float k_min = 0.4F;
    // The envelope never falls below k_quiet, because denormal floats are slow.
    _effects = std::max({PeakOf(effects), _effects * (1 - Within(0.15F)), k_quiet});
    const float loudness = std::clamp((_effects - k_quiet) / (k_loud - k_quiet), 0.0F, 1.0F);
    const float wanted = 1 - (1 - k_min) * loudness;
    _duckingGain += (wanted - _duckingGain) * (wanted < _duckingGain ? Within(0.004F) : Within(0.12F));
    return _duckingGain;
}

float Master::Limit(const Both& sum)
{
    const float needed = k_ceiling / std::max(PeakOf(sum), k_ceiling);
    if (needed < 1)
    {
        _wanted = std::min(_wanted, needed);
        _holdSamples = k_ahead + 1;
    }
    else if (_holdSamples > 0)
        --_holdSamples;
    if (_holdSamples == 0)
    {
        _wanted = 1;
        _fall = 0;
    }
    if (_gain > _wanted)
    {
        _fall = std::max(_fall, (_gain - _wanted) / k_ahead);
        _gain = std::max(_gain - _fall, _wanted);
    }
    else if (_holdSamples == 0)
        _gain += (1 - _gain) * Within(0.08F);
    return _gain;
}

} // namespace Platform::Detail
