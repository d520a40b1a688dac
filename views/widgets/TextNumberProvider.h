#pragma once

#include "platform/scene/Component.h"
#include "platform/tween/Property.h"

namespace ZUB
{

// Lets a sequence count the text beside it up to a number that is known only when it plays:
//
//     _score.Append(Tween(total, k_numberFactor, 1, 0.8F));
class TextNumberProvider : public Platform::Component
{
public:
    int baseValue = 0;

    float Factor() const { return _factor; }
    // Writes this much of the number into the text.
    void SetFactor(float factor);

private:
    float _factor = 0;
};

inline constexpr Platform::Property<TextNumberProvider, float> k_numberFactor{
    {0},
    [](const TextNumberProvider& provider) { return provider.Factor(); },
    [](TextNumberProvider& provider, const float& value) { provider.SetFactor(value); }};

} // namespace ZUB
