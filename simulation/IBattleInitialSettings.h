#pragma once

namespace ZUB
{

// A battle's rules.
class IBattleInitialSettings
{
public:
    virtual ~IBattleInitialSettings() = default;

    virtual bool IsTraining() const = 0;
    virtual bool FixedDeckOrder() const = 0; // neither hands nor draws are random
    virtual int Health() const = 0;          // at level 0
    virtual int Stamina() const = 0;         // in points
    virtual int TimeLimitTicks() const = 0;  // -1: none
};

} // namespace ZUB
