#include "platform/effects/ColorRamp.h"

#include "platform/base/JsonReader.h"

#include <algorithm>

namespace Platform
{

Color ColorRamp::At(float share) const
{
    if (_keys.empty())
        return {1, 1, 1, 1};
    const auto next = std::ranges::upper_bound(_keys, share, {}, &Key::share);
    if (next == _keys.begin())
        return next->color;
    const Key& former = *(next - 1);
    if (next == _keys.end())
        return former.color;
    const float part = (share - former.share) / (next->share - former.share);
    const auto mix = [part](float a, float b) { return a + (b - a) * part; };
    const Color& a = former.color;
    const Color& b = next->color;
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

void Read(JsonReader& json, ColorRamp& ramp)
{
    if (json.IsText())
    {
        Color color;
        json.Value(color);
        ramp = color;
        return;
    }
    json.Value(ramp._keys, [](JsonReader& element, ColorRamp::Key& key) { element.Tuple(key.share, key.color); });
    if (!std::ranges::is_sorted(ramp._keys, {}, &ColorRamp::Key::share))
        json.Fail("expected keys in the order of their shares");
}

} // namespace Platform
