#pragma once

#include <array>
#include <cstddef>
#include <span>

namespace Platform::Detail
{

// The last step before the loudspeaker: music and surroundings make room for loud effects, and what is too loud for the
// range is turned down before it comes, so that nothing is cut or bent. All that is heard comes 2 ms later for it.
class Master
{
public:
    // Two channels, whose samples alternate. Adds the background to the rest.
    void Mix(std::span<float> samples, std::span<const float> background);

private:
    static constexpr std::size_t k_ahead = 96;
    using Both = std::array<float, 2>;

    float BackgroundGain(const Both& effects);
    float Limit(const Both& sum);

    float _effects = 0; // their loudness, which fades slowly
    float _room = 1;    // what the background has of its volume
    std::array<Both, k_ahead> _coming{};
    std::size_t _next = 0;
    float _gain = 1;
    float _wanted = 1;        // the lowest gain that something coming needs
    float _fall = 0;          // how fast the gain has to go there
    std::size_t _loudFor = 0; // this many samples from now on: then all that is too loud is gone
};

} // namespace Platform::Detail
