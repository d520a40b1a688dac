#pragma once

#include "framework/screens/LeaderboardPlayerInfo.h"
#include "platform/reactive/SharedList.h"
#include "propagator/SharedValue.h"

#include <string>

namespace ZUB
{

// The ranking by trophies, as screens read it.
class IObservableLeaderboardsSystem
{
public:
    using SharedPlayerInfos = std::shared_ptr<Propagator::IValueMap<std::string, LeaderboardPlayerInfo>>;

    virtual ~IObservableLeaderboardsSystem() = default;
    // From 1, or -1 while it isn't known.
    virtual const SharedValue<int>& LocalPlayerPosition() const = 0;
    // The ids of the best players, best first.
    virtual const SharedValue<Platform::SharedList<std::string>>& Players() const = 0;
    // The rows of the best players and of the signed-in player, by player id.
    virtual const SharedPlayerInfos& PlayerInfos() const = 0;
};

} // namespace ZUB
