#include "battle/online/HeadlessOnlineBattle.h"

#include "simulation/BattleModel.h"

#include <algorithm>

namespace ZUB
{

constexpr int k_maxPresses = 5; // per frame

HeadlessOnlineBattle::HeadlessOnlineBattle(
    GameClient& client, const ITimeProvider& time, const Platform::FrameLoop& frames, Platform::Jobs& jobs,
    int localPlayerIndex)
    : _localPlayerIndex(localPlayerIndex),
      _transport(time, *_inputs, client, BattleLocalSettings{localPlayerIndex}, frames),
      _localInput(*_inputs->GetPlayerInputs(localPlayerIndex)), _model(_nodeGraph, {1, 2}, jobs)
{}

void HeadlessOnlineBattle::Frame()
{
    if (!_hasStarted)
    {
        _hasStarted = _model.UpdateAndCheckIfBattleStarted(_transport);
        return;
    }
    Press();
    _model.UpdateSimulation(_transport, &_localInput, this, k_defaultInputDelayFrames);
}

void HeadlessOnlineBattle::Press()
{
    const CircularPlayerInputs& presses = *_presses.GetPlayerInputs(_localPlayerIndex);
    const auto isHeld = [](int input) {
        return input == static_cast<int>(GameInputActions::Idle) || input == static_cast<int>(GameInputActions::Guard);
    };
    // If many ticks were confirmed at once, only the AI's latest inputs are pressed.
    for (_pressed = std::max(_pressed, presses.InputCount() - k_maxPresses); _pressed < presses.InputCount();
         _pressed++)
        if (const int input = presses.GetInput(_pressed); !isHeld(input) || input != presses.GetInput(_pressed - 1))
            _localInput.SetLocalPlayerInput(input);
}

void HeadlessOnlineBattle::Update(const BattleModel& battleModel)
{
    if (_player)
        _player->Update(battleModel);
    const BattleState& state = battleModel.BattleState();
    if (!_finalState && state.coreState.globalBattleState.tickType == TickType::OutroIdle)
        _finalState = state;
}

} // namespace ZUB
