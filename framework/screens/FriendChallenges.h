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
    // The challenger has heard from the server that the two games don't fit. CancelChallenge follows.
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

    // Stands in where there are no friends: never.
    static IObservableChallengePending& Null();
};

} // namespace ZUB
