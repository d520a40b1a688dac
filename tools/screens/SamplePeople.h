#pragma once

#include "metagame/IFriendsSystem.h"
#include "metagame/ILeaderboardsSystem.h"
#include "propagator/ModelBase.h"

namespace ZUB
{

// The longest name and number that texts need room for.
inline constexpr const char* k_longestName = "Wilhelmina Wackernagel-W."; // 25 characters, the maximum
inline constexpr int k_longestNumber = 8888888;

// Made-up friends with every kind of status. There is no chat connection.
class SampleFriends final : public Propagator::ModelBase, public IObservableFriendsSystem
{
public:
    using ModelBase::ModelBase;

    void Make(int count);
    // Reverses the friends' order.
    void Turn();
    void SetStatus(const std::string& id, int status) { _statuses.ReactiveDictionary()->Set(id, {status, {}}); }

    const SharedValue<Platform::SharedList<std::string>>& Friends() const override { return _ids.Value(); }
    const SharedMap<FriendInfo>& FriendInfos() const override { return _infos.ValueMap(); }
    const SharedMap<FriendStatus>& FriendStatuses() const override { return _statuses.ValueMap(); }

private:
    Field<Platform::SharedList<std::string>> _ids{*this};
    MapField<std::string, FriendInfo> _infos{*this};
    MapField<std::string, FriendStatus> _statuses{*this};
};

// A ranking in which the player is the 41st.
class SampleRanking final : public Propagator::ModelBase, public IObservableLeaderboardsSystem
{
public:
    using ModelBase::ModelBase;

    void Make(int count, const std::string& playerId);

    const SharedValue<int>& LocalPlayerPosition() const override { return _position.Value(); }
    const SharedValue<Platform::SharedList<std::string>>& Players() const override { return _ids.Value(); }
    const SharedPlayerInfos& PlayerInfos() const override { return _infos.ValueMap(); }

private:
    Field<int> _position{*this};
    Field<Platform::SharedList<std::string>> _ids{*this};
    MapField<std::string, LeaderboardPlayerInfo> _infos{*this};
};

} // namespace ZUB
