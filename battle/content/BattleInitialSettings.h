#pragma once

#include "simulation/IBattleInitialSettings.h"

#include <string>

namespace ZUB
{

class BattleInitialSettings final : public IBattleInitialSettings
{
public:
    constexpr BattleInitialSettings(bool isTraining, bool fixedDeckOrder, int health, int stamina, int timeLimitTicks)
        : _isTraining(isTraining), _fixedDeckOrder(fixedDeckOrder), _health(health), _stamina(stamina),
          _timeLimitTicks(timeLimitTicks)
    {}

    static const BattleInitialSettings Default;
    static const BattleInitialSettings Training; // no knock-out and no time limit

    bool IsTraining() const override { return _isTraining; }
    bool FixedDeckOrder() const override { return _fixedDeckOrder; }
    int Health() const override { return _health; }
    int Stamina() const override { return _stamina; }
    int TimeLimitTicks() const override { return _timeLimitTicks; }

private:
    bool _isTraining;
    bool _fixedDeckOrder;
    int _health;
    int _stamina;
    int _timeLimitTicks;
};

// A multi-line text for logs.
std::string ToText(const IBattleInitialSettings& settings);

} // namespace ZUB
