#pragma once

#include "battle/runtime/BattleDrivers.h"

namespace Platform
{
class Random;
}

namespace ZUB
{

class CircularBattleInputs;

// The AI opponent in the tutorial. The current lesson tells it what to do.
class TutorialAIUpdater final : public IBattleAIUpdater
{
public:
    enum class BotState
    {
        Idle = 0,
        Attacking = 1, // approaches, strikes three times and then pauses
        Defending = 2,
    };

    // `battleInputs` and `random` must outlive this object.
    TutorialAIUpdater(CircularBattleInputs& battleInputs, int aiPlayerIndex, Platform::Random& random);

    void SetBotState(BotState state) { _botState = state; }
    void Update(const BattleModel& battleModel) override;

private:
    int Decide(const BattleModel& battleModel);
    int Attack(const BattleModel& battleModel);

    CircularBattleInputs& _battleInputs;
    const int _aiPlayerIndex;
    Platform::Random& _random;
    BotState _botState = BotState::Idle;
    int _attackCooldown = 0; // ticks
    int _attackCounter = 0;
};

} // namespace ZUB
