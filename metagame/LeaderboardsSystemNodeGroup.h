#pragma once

#include "metagame/ILeaderboardsSystem.h"
#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "propagator/ModelBase.h"

namespace ZUB
{

class BackendClient;
class IObservableLeaderboardsModel;
struct LeaderboardEntry;

// Loads the ranking once, and again whenever another leaderboard is chosen.
class LeaderboardsSystemNodeGroup final : public Propagator::ModelBase, public IObservableLeaderboardsSystem
{
public:
    using Dependencies = Platform::Inject<
        Propagator::NodeGraph, Propagator::PriorityInterval, IObservableLeaderboardsModel, BackendClient>;
    LeaderboardsSystemNodeGroup(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval,
        IObservableLeaderboardsModel& model, BackendClient& backend);

    void Dispose() override;

    const SharedValue<int>& LocalPlayerPosition() const override { return _localPlayerPosition.Value(); }
    const SharedValue<Platform::SharedList<std::string>>& Players() const override { return _players.Value(); }
    const SharedPlayerInfos& PlayerInfos() const override { return _playerInfos.ValueMap(); }

private:
    Platform::Task<> Load(Platform::CancellationToken token);
    void Show(const std::vector<LeaderboardEntry>& best);
    void Show(const LeaderboardEntry& entry);

    BackendClient& _backend;
    Platform::CancellationSource _loading;
    Platform::DisposableHandle _choice;
    Field<int> _localPlayerPosition{*this, k_noPosition};
    Field<Platform::SharedList<std::string>> _players{*this, Platform::MakeSharedList<std::string>({})};
    MapField<std::string, LeaderboardPlayerInfo> _playerInfos{*this};

    static constexpr int k_noPosition = -1;
};

} // namespace ZUB
