#pragma once

#include "framework/screens/FriendInfo.h"
#include "framework/screens/ScreenStackModel.h"

namespace ZUB
{

// What friends see of the player, as the chat has it.
enum class OnlineStatus
{
    Offline = 0,
    Online = 2,
    Away = 3,
    Busy = 4,
    Playing = 6,
    Challenging = 7, // only kept by whoever is challenged, and never told to the chat
};

constexpr bool IsChallenging(const FriendStatus& status)
{
    return status.status == static_cast<int>(OnlineStatus::Challenging);
}

constexpr bool IsOnline(const FriendStatus& status)
{
    switch (static_cast<OnlineStatus>(status.status))
    {
    case OnlineStatus::Online:
    case OnlineStatus::Away:
    case OnlineStatus::Busy:
    case OnlineStatus::Playing:
    case OnlineStatus::Challenging:
        return true;
    default:
        return false;
    }
}

class IOnlineStatusProvider
{
public:
    virtual ~IOnlineStatusProvider() = default;
    virtual int GetOnlineStatus(const IObservableScreenStackModel::Screens& screenStack) const = 0;
};

// Whoever looks for a match or fights is playing, whatever lies above.
class OnlineStatusProvider final : public IOnlineStatusProvider
{
public:
    int GetOnlineStatus(const IObservableScreenStackModel::Screens& screenStack) const override;
};

} // namespace ZUB
