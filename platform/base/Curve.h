#pragma once

#include <vector>

namespace Platform
{

class JsonReader;

// A number animated by keyframes, for authored weights and parameters. Interpolates smoothly without overshooting, and
// is constant before the first key and after the last.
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
    // Throws std::invalid_argument unless the keys are sorted by time.
    explicit Curve(std::vector<Key> keys);

    float At(float time) const; // 0 without keys

private:
    std::vector<Key> _keys;
    std::vector<float> _slopes; // tangents at the keys, per second
};

// A number, or a list of keys: [[0, 0], [0.2, 1]].
void Read(JsonReader& json, Curve& curve);

} // namespace Platform
