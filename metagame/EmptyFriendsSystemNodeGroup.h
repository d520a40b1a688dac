#pragma once

#include "framework/screens/FriendChallenges.h"
#include "metagame/IFriendsSystem.h"
#include "propagator/ConstantValue.h"
#include "propagator/ModelBase.h"

namespace ZUB
{

// A null object for an app without a backend: the player has no friends.
class EmptyFriendsSystemNodeGroup final : public Propagator::ModelBase,
                                          public IFriendsSystemNodeGroup,
                                          public IObservableFriendsSystem,
                                          public IObservableChallengePending
{
public:
    using ModelBase::ModelBase;

    FriendStatus GetFriendStatus(const std::string&) const override { return {}; }
    void ChallengeFriend(const std::string&) override {}
    void CancelChallenge(const std::string&) override {}
    void AcceptChallenge(const std::string&) override {}
    void SendFriendMessage(const std::string&, const FriendMessage&) override {}
    Platform::DisposableHandle SubscribeToFriendMessage(MessageHandler) override { return {}; }

    const SharedValue<Platform::SharedList<std::string>>& Friends() const override { return _friends; }
    const SharedMap<FriendInfo>& FriendInfos() const override { return _friendInfos.ValueMap(); }
    const SharedMap<FriendStatus>& FriendStatuses() const override { return _friendStatuses.ValueMap(); }
    const SharedValue<bool>& HasChallengePending() const override { return Propagator::ConstantValue::False(); }

private:
    MapField<std::string, FriendInfo> _friendInfos{*this};
    SharedValue<Platform::SharedList<std::string>> _friends{_friendInfos.ValueMap()};
    MapField<std::string, FriendStatus> _friendStatuses{*this};
};

} // namespace ZUB
