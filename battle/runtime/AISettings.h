#pragma once

namespace ZUB
{

struct AIStrength
{
    int maxInput;      // the highest GameInputActions code that the AI uses
    int ticksPerInput; // average ticks from one input to the next

    bool operator==(const AIStrength&) const = default;
};

// The AI's difficulty.
class IAISettings
{
public:
    virtual ~IAISettings() = default;

    virtual AIStrength CreateMaxInputAndTicksPerInputFromTrophies(int trophies) const = 0;
    // For test opponents: an idle dummy, unless the debug menu overrides it.
    virtual AIStrength CreateOverridableMaxInputAndTicksPerInputFromTrophies(int trophies) const = 0;
};

class AISettings final : public IAISettings
{
public:
    // Set by the debug menu. If they are -2 and -1, nothing is overridden.
    int overrideMaxInput = 0;
    int overrideTicksPerInput = -1;

    AIStrength CreateMaxInputAndTicksPerInputFromTrophies(int trophies) const override;
    AIStrength CreateOverridableMaxInputAndTicksPerInputFromTrophies(int trophies) const override;
};

} // namespace ZUB
