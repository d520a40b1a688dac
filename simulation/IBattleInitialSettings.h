#pragma once

namespace ZUB
{

class IBattleInitialSettings
{
public:
    virtual ~IBattleInitialSettings() = default;

    virtual bool IsTraining() const = 0;
    virtual bool FixedDeckOrder() const = 0; // cards come in deck order instead of shuffled
    virtual int Health() const = 0;          // at level 0
    virtual int Stamina() const = 0;         // in points
    virtual int TimeLimitTicks() const = 0;  // -1 for no limit
};

} // namespace ZUB
