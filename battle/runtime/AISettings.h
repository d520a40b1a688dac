#pragma once

namespace ZUB
{

struct AIStrength
{
    int maxInput;      // the highest GameInputActions code that the AI thinks of
    int ticksPerInput; // on average

    bool operator==(const AIStrength&) const = default;
};

// The AI's difficulty.
class IAISettings
{
public:
    virtual ~IAISettings() = default;

    virtual AIStrength CreateMaxInputAndTicksPerInputFromTrophies(int trophies) const = 0;
    // For test battles: an idle dummy unless the debug menu says otherwise.
    virtual AIStrength CreateOverridableMaxInputAndTicksPerInputFromTrophies(int trophies) const = 0;
};

class AISettings final : public IAISettings
{
public:
    // -2 and -1 together leave it to the trophies.
    int overrideMaxInput = 0;
    int overrideTicksPerInput = -1;

    AIStrength CreateMaxInputAndTicksPerInputFromTrophies(int trophies) const override;
    AIStrength CreateOverridableMaxInputAndTicksPerInputFromTrophies(int trophies) const override;
};

} // namespace ZUB
