#pragma once

#include "framework/screens/FriendInfo.h"
#include "framework/screens/ScreenStackModel.h"

namespace ZUB
{

// The player's status, as friends see it. The numbers are defined by the chat service.
enum class OnlineStatus
{
    Offline = 0,
    Online = 2,
    Away = 3,
    Busy = 4,
    Playing = 6,
    Challenging = 7, // set locally by the challenged player, never sent to the chat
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

// Players who are in a fight or looking for one are Playing, whatever screens are on top.
class OnlineStatusProvider final : public IOnlineStatusProvider
{
public:
    int GetOnlineStatus(const IObservableScreenStackModel::Screens& screenStack) const override;
};

} // namespace ZUB
