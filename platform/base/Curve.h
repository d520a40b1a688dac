#pragma once

#include <vector>

namespace Platform
{

class JsonReader;

// A number that changes over time: authored weights and parameters. Runs smoothly through its keys, never beyond them,
// and is constant before the first and after the last.
class Curve
{
public:
    struct Key
    {
        float time = 0; // seconds
        float value = 0;
    };

    Curve() = default;
    Curve(float constant) : Curve(std::vector<Key>{{0, constant}}) {}
    // In the order of their times, or it throws std::invalid_argument.
    explicit Curve(std::vector<Key> keys);

    float At(float time) const; // 0 without keys

private:
    std::vector<Key> _keys;
    std::vector<float> _slopes; // a second, at each key
};

// A number, or a list of keys: [[0, 0], [0.2, 1]].
void Read(JsonReader& json, Curve& curve);

} // namespace Platform
