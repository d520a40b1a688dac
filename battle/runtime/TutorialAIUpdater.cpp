#include "battle/runtime/TutorialAIUpdater.h"

#include "battle/runtime/CircularPlayerInputs.h"
#include "platform/base/Random.h"
#include "simulation/BattleModel.h"
#include "simulation/Float2Extensions.h"
#include "simulation/GameInputActions.h"

#include <stdexcept>

namespace ZUB
{
namespace
{

constexpr float k_reach = 2;
constexpr int k_attacks = 3;

constexpr int Code(GameInputActions action) { return static_cast<int>(action); }

} // namespace

TutorialAIUpdater::TutorialAIUpdater(CircularBattleInputs& battleInputs, int aiPlayerIndex, Platform::Random& random)
    : _battleInputs(battleInputs), _aiPlayerIndex(aiPlayerIndex), _random(random)
{
    _battleInputs.GetPlayerInputs(_aiPlayerIndex)->SetInput(0, Code(GameInputActions::Idle));
}

void TutorialAIUpdater::Update(const BattleModel& battleModel)
{
    const int tick = battleModel.BattleState().coreState.globalBattleState.globalTick;
    _battleInputs.GetPlayerInputs(_aiPlayerIndex)->SetInput(tick, Decide(battleModel));
}

int TutorialAIUpdater::Decide(const BattleModel& battleModel)
{
    switch (_botState)
    {
    case BotState::Idle:
        return Code(GameInputActions::Idle);
    case BotState::Attacking:
        return Attack(battleModel);
    case BotState::Defending:
        return Code(GameInputActions::Guard);
    }
    throw std::out_of_range("botState");
}

int TutorialAIUpdater::Attack(const BattleModel& battleModel)
{
    if (_attackCooldown > 0)
    {
        _attackCooldown--;
        return Code(GameInputActions::Idle);
    }
    const auto& battlers = battleModel.BattleState().coreState.battlers;
    if (Length(battlers[0].position.value - battlers[1].position.value) > k_reach)
        return Code(GameInputActions::HomingDash);

    const auto& input = battleModel.BattleState().inputState.battlers[static_cast<std::size_t>(_aiPlayerIndex)];
    if (input.validInput.Has(Code(GameInputActions::Normal)) && ++_attackCounter == k_attacks)
    {
        _attackCounter = 0;
        _attackCooldown = _random.Range(60, 180);
    }
    return Code(GameInputActions::Normal);
}

} // namespace ZUB
