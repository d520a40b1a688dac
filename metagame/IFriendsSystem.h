#pragma once

#include "framework/screens/FriendInfo.h"
#include "metagame/FriendMessage.h"
#include "platform/reactive/DisposableHandle.h"
#include "propagator/SharedValue.h"

#include <functional>
#include <string>

namespace ZUB
{

// The player's friends as screens read them, by player id. Other players have an empty name, and are offline.
class IObservableFriendsSystem
{
public:
    template <typename T>
    using SharedMap = std::shared_ptr<Propagator::IValueMap<std::string, T>>;

    virtual ~IObservableFriendsSystem() = default;
    virtual const SharedValue<Platform::SharedList<std::string>>& Friends() const = 0; // player ids
    virtual const SharedMap<FriendInfo>& FriendInfos() const = 0;
    virtual const SharedMap<FriendStatus>& FriendStatuses() const = 0;
};

// Challenges between friends, for navigation nodes.
class IFriendsSystemNodeGroup
{
public:
    using MessageHandler = std::function<void(const std::string& senderId, const FriendMessage& message)>;

    virtual ~IFriendsSystemNodeGroup() = default;

    virtual FriendStatus GetFriendStatus(const std::string& friendPlayFabId) const = 0;

    // Nothing is sent while the chat isn't connected.
    virtual void ChallengeFriend(const std::string& friendPlayFabId) = 0;
    virtual void CancelChallenge(const std::string& friendPlayFabId) = 0;
    virtual void AcceptChallenge(const std::string& friendPlayFabId) = 0;
    virtual void SendFriendMessage(const std::string& friendPlayFabId, const FriendMessage& message) = 0;

    // The handler gets messages of every kind, but only from friends.
    [[nodiscard]] virtual Platform::DisposableHandle SubscribeToFriendMessage(MessageHandler handler) = 0;
};

} // namespace ZUB
