#pragma once

#include "battle/runtime/BattleClock.h"
#include "platform/container/Inject.h"

#include <algorithm>

namespace ZUB
{

// The clock of a battle without a game server. The battle begins 5 seconds after SetReadyToStart, but no later than 15
// seconds after the clock was made.
class OfflineBattleNetworkAndTimeUpdater final : public IBattleNetworkAndTimeUpdater
{
public:
    using Dependencies = Platform::Inject<ITimeProvider, Platform::FrameLoop>;
    // Both arguments must outlive this object.
    OfflineBattleNetworkAndTimeUpdater(const ITimeProvider& timeProvider, const Platform::FrameLoop& frameLoop)
        : _timeProvider(timeProvider), _clock(frameLoop, k_initialTime - timeProvider.GetTime())
    {}

    void SetReadyToStart() override
    {
        _clock.SetOffset(std::max(_clock.Offset(), k_battleStartDelayInSeconds - _timeProvider.GetTime()));
    }
    AdjustedTime UpdateAndGetAdjustedTime() override { return _clock.Advance(_timeProvider.GetTime()); }
    void SendMessages() override {}

private:
    static constexpr float k_initialTime = -15;
    static constexpr float k_battleStartDelayInSeconds = -5;

    const ITimeProvider& _timeProvider;
    BattleClock _clock;
};

} // namespace ZUB
