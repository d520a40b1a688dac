#pragma once

#include "battle/content/ScriptedBattleData.h"
#include "battle/runtime/BattleClock.h"
#include "battle/runtime/LocalPlayerInputUpdater.h"
#include "platform/container/Inject.h"

namespace ZUB
{

class IZUBEventApi;

// The clock of a scripted battle: pauses at each expected input until the player has made it.
class ScriptedBattleNetworkAndTimeUpdater final : public IBattleNetworkAndTimeUpdater
{
public:
    using Dependencies =
        Platform::Inject<ITimeProvider, Platform::FrameLoop, ScriptedBattleInputs, ILocalPlayerInput, IZUBEventApi>;
    // All arguments must outlive this object.
    ScriptedBattleNetworkAndTimeUpdater(
        const ITimeProvider& timeProvider, const Platform::FrameLoop& frameLoop, const ScriptedBattleInputs& inputs,
        const ILocalPlayerInput& localPlayerInput, IZUBEventApi& events);

    void SetReadyToStart() override;
    AdjustedTime UpdateAndGetAdjustedTime() override;
    void SendMessages() override {}

private:
    bool IsPauseOver(); // whether the clock may run past _pauseFrame
    void CountWrongInput(int input);

    const ITimeProvider& _timeProvider;
    const ScriptedBattleInputs& _inputs;
    const ILocalPlayerInput& _localPlayerInput;
    IZUBEventApi& _events;
    BattleClock _clock;
    int _pauseFrame;
    int _wrongInputCount = 0; // frames with a wrong input during the current pause
};

} // namespace ZUB
