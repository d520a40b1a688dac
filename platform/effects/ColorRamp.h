#pragma once

#include "platform/base/Color.h"

#include <vector>

namespace Platform
{

class JsonReader;

// A colour gradient over a lifetime, from 0 to 1.
class ColorRamp
{
public:
    struct Key
    {
        float share = 0;
        Color color;
        friend bool operator==(const Key&, const Key&) = default;
    };

    ColorRamp() = default; // white
    ColorRamp(const Color& color) : _keys{{0, color}} {}
    ColorRamp(std::vector<Key> keys) : _keys(std::move(keys)) {} // the keys must be sorted by share

    Color At(float share) const;

private:
    friend void Read(JsonReader& json, ColorRamp& ramp);

    std::vector<Key> _keys;
};

// Reads a colour, "#ff8800" or "#ff8800cc", or a list of keys: [[0, "#ffffff"], [1, "#ff880000"]].
void Read(JsonReader& json, ColorRamp& ramp);

} // namespace Platform
