#include "flow/battle/ScriptedBattleNetworkAndTimeUpdater.h"

#include "metagame/IZUBApi.h"
#include "platform/base/Log.h"
#include "simulation/BattleConstants.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>

namespace ZUB
{
namespace
{

constexpr float k_initialTime = -15;
constexpr float k_battleStartDelayInSeconds = -5;

} // namespace

ScriptedBattleNetworkAndTimeUpdater::ScriptedBattleNetworkAndTimeUpdater(
    const ITimeProvider& timeProvider, const Platform::FrameLoop& frameLoop, const ScriptedBattleInputs& inputs,
    const ILocalPlayerInput& localPlayerInput, IZUBEventApi& events)
    : _timeProvider(timeProvider), _inputs(inputs), _localPlayerInput(localPlayerInput), _events(events),
      _clock(frameLoop, k_initialTime - timeProvider.GetTime()), _pauseFrame(inputs.GetNextPauseFrame(0))
{}

void ScriptedBattleNetworkAndTimeUpdater::SetReadyToStart()
{
    _clock.SetOffset(std::max(_clock.Offset(), k_battleStartDelayInSeconds - _timeProvider.GetTime()));
}

AdjustedTime ScriptedBattleNetworkAndTimeUpdater::UpdateAndGetAdjustedTime()
{
    const float time = _timeProvider.GetTime();
    const int frame = static_cast<int>(std::floor((time + _clock.Offset()) * BattleConstants::TicksPerSecond));
    if (frame >= _pauseFrame && IsPauseOver())
    {
        _pauseFrame = _inputs.GetNextPauseFrame(_pauseFrame);
        _wrongInputCount = 0;
    }
    const AdjustedTime adjusted = _clock.Advance(time);
    if (frame < _pauseFrame)
        return adjusted;
    _clock.SetOffset(static_cast<float>(_pauseFrame) / BattleConstants::TicksPerSecond - time);
    return {_pauseFrame, 0};
}

bool ScriptedBattleNetworkAndTimeUpdater::IsPauseOver()
{
    const auto expected = _inputs.GetExpectedInput(_pauseFrame);
    if (!expected)
        return true;
    const int input = _localPlayerInput.LocalPlayerInput();
    if (input != static_cast<int>(*expected))
    {
        CountWrongInput(input);
        return false;
    }
    if (const auto id = _inputs.GetId(_pauseFrame); id && !id->empty())
    {
        _events.WriteEvent("scripted_input_" + *id, {{"id", *id}});
        Platform::Log::Info("Sent scripted input: " + *id);
    }
    return true;
}

void ScriptedBattleNetworkAndTimeUpdater::CountWrongInput(int input)
{
    constexpr int k_reportInterval = 5;
    if (input <= static_cast<int>(GameInputActions::Guard))
        return;
    ++_wrongInputCount;
    if (_wrongInputCount == 1 || _wrongInputCount % k_reportInterval == 0)
        _events.WriteEvent(
            "scripted_input_" + _inputs.GetId(_pauseFrame).value_or("") + "_multiple_error",
            {{"amount", _wrongInputCount}});
}

} // namespace ZUB
