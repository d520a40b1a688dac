#pragma once

#include "propagator/SharedValue.h"

#include <string_view>

namespace ZUB
{

// The private chat messages by which friends challenge each other.
struct FriendChallengeMessageIds
{
    static constexpr std::string_view ChallengeFriendMessage = "Challenge";
    static constexpr std::string_view CancelChallengeMessage = "CancelChallenge";
    static constexpr std::string_view AcceptChallengeMessage = "AcceptChallenge";
    // The server has refused the challenger's match, because the two players have incompatible versions of the client.
    // CancelChallenge follows.
    static constexpr std::string_view AnotherVersionMessage = "AnotherVersion";

    // The sender has begun or ended the friendship, so the receiver's friends list is stale.
    static constexpr std::string_view FriendshipChangedMessage = "FriendshipChanged";
};

class IObservableChallengePending
{
public:
    virtual ~IObservableChallengePending() = default;
    // Whether a friend's challenge awaits the player's answer.
    virtual const SharedValue<bool>& HasChallengePending() const = 0;

    // A null object for when there is no friends system: always false.
    static IObservableChallengePending& Null();
};

} // namespace ZUB
