#pragma once

#include "battle/runtime/AISettings.h"
#include "battle/runtime/BattleDrivers.h"

namespace Platform
{
class Random;
}

namespace ZUB
{

class CircularBattleInputs;
struct TempState;

// The AI opponent of offline battles. At random ticks it scores the simulation's forecasts for all actions that it
// could start, and picks the best. The longer it waits, the more aggressive it gets, until it is hit.
class ScoreAIUpdater final : public IBattleAIUpdater
{
public:
    // `battleInputs` and `random` must outlive this object.
    ScoreAIUpdater(
        CircularBattleInputs& battleInputs, int aiPlayerIndex, AIStrength strength, Platform::Random& random);

    void Update(const BattleModel& battleModel) override;

private:
    int Decide(const BattleModel& battleModel);
    int ChooseAction(const TempState& forecasts, float distance) const;
    int ChooseSuper(const BattleModel& battleModel, int action);
    void IncreaseAggressiveness();

    CircularBattleInputs& _battleInputs;
    const int _aiPlayerIndex;
    const AIStrength _strength;
    Platform::Random& _random;
    int _aggressiveness = 1; // 1 to 10000
    int _previousHealth = 0;
};

} // namespace ZUB
