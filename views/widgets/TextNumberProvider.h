#pragma once

#include "platform/scene/Component.h"
#include "platform/tween/Property.h"

namespace ZUB
{

// Lets a tween sequence count up the number in the text on the same object, to a total that is only known when it
// plays:
//
//     _score.Append(Tween(total, k_numberFactor, 1, 0.8F));
class TextNumberProvider : public Platform::Component
{
public:
    int baseValue = 0;

    float Factor() const { return _factor; }
    // Writes the number, multiplied by this factor, into the text.
    void SetFactor(float factor);

private:
    float _factor = 0;
};

inline constexpr Platform::Property<TextNumberProvider, float> k_numberFactor{
    {0},
    [](const TextNumberProvider& provider) { return provider.Factor(); },
    [](TextNumberProvider& provider, const float& value) { provider.SetFactor(value); }};

} // namespace ZUB
