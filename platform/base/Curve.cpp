#include "platform/base/Curve.h"

#include "platform/base/JsonReader.h"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace Platform
{

Curve::Curve(std::vector<Key> keys) : _keys(std::move(keys)), _slopes(_keys.size())
{
    for (std::size_t i = 1; i < _keys.size(); i++)
    {
        if (!(_keys[i].time > _keys[i - 1].time))
            throw std::invalid_argument("A curve's keys aren't in the order of their times.");
    }
    // Monotone cubic tangents (Fritsch and Butland): flat at peaks and dips, otherwise the harmonic mean of both
    // slopes, which can't overshoot.
    const auto steepness = [this](std::size_t i) {
        return (_keys[i + 1].value - _keys[i].value) / (_keys[i + 1].time - _keys[i].time);
    };
    for (std::size_t i = 1; i + 1 < _keys.size(); i++)
    {
        const float before = steepness(i - 1);
        const float after = steepness(i);
        _slopes[i] = before * after > 0 ? 2 * before * after / (before + after) : 0;
    }
}

float Curve::At(float time) const
{
    if (_keys.empty())
        return 0;
    const auto next = std::ranges::upper_bound(_keys, time, {}, &Key::time);
    if (next == _keys.begin())
        return _keys.front().value;
    if (next == _keys.end())
        return _keys.back().value;
    const auto i = static_cast<std::size_t>(next - _keys.begin()) - 1;
    const float length = next->time - _keys[i].time;
    const float t = (time - _keys[i].time) / length;
    const float rest = 1 - t;
    return _keys[i].value * (1 + 2 * t) * rest * rest + _slopes[i] * length * t * rest * rest +
           next->value * t * t * (3 - 2 * t) - _slopes[i + 1] * length * t * t * rest;
}

void Read(JsonReader& json, Curve& curve)
{
    if (json.IsNumber())
    {
        float constant = 0;
        json.Value(constant);
        curve = Curve(constant);
        return;
    }
    std::vector<std::array<float, 2>> pairs;
    json.Value(pairs);
    std::vector<Curve::Key> keys;
    for (const auto& [time, value] : pairs)
    {
        if (!keys.empty() && time <= keys.back().time)
            json.Fail("expected keys in the order of their times");
        keys.push_back({time, value});
    }
    curve = Curve(std::move(keys));
}

} // namespace Platform
