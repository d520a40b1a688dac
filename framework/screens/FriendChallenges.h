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
    // The server told the challenger that the two games' versions are incompatible. CancelChallenge follows.
    static constexpr std::string_view AnotherVersionMessage = "AnotherVersion";

    // The sender has begun or ended the friendship: the receiver's list is out of date.
    static constexpr std::string_view FriendshipChangedMessage = "FriendshipChanged";
};

class IObservableChallengePending
{
public:
    virtual ~IObservableChallengePending() = default;
    // Whether a friend waits for an answer.
    virtual const SharedValue<bool>& HasChallengePending() const = 0;

    // A null object for games without friends: always false.
    static IObservableChallengePending& Null();
};

} // namespace ZUB
