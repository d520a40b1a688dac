#include "metagame/LeaderboardsSystemNodeGroup.h"

#include "framework/screens/LeaderboardsModel.h"
#include "platform/base/Log.h"
#include "propagator/DictionaryExtensions.h"
#include "services/BackendClient.h"

namespace ZUB
{
namespace
{

const std::string k_statistic = "Trophies";
constexpr int k_maxPlayers = 20;

LeaderboardPlayerInfo ToInfo(const LeaderboardEntry& entry, const std::string& signedInPlayerId)
{
    const auto profile = entry.profile.value_or(PlayerProfile());
    return {
        entry.position + 1,
        entry.playerId,
        entry.displayName,
        profile.avatarUrl.value_or(""),
        profile.Statistic("Trophies"),
        profile.Statistic("XP"),
        profile.Statistic("Profanity") > 0,
        signedInPlayerId};
}

// Requests a leaderboard. Returns nullopt after an error, which is logged.
template <typename Request>
Platform::Task<std::optional<std::vector<LeaderboardEntry>>>
Ask(BackendClient& backend, Request request, Platform::CancellationToken token)
{
    try
    {
        co_return co_await backend.Call(std::move(request), token);
    }
    catch (const BackendException& error)
    {
        Platform::Log::Error(error.what());
        co_return std::nullopt;
    }
}

} // namespace

LeaderboardsSystemNodeGroup::LeaderboardsSystemNodeGroup(
    Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval,
    IObservableLeaderboardsModel& model, BackendClient& backend)
    : ModelBase(nodeGraph, priorityInterval), _backend(backend)
{
    _choice = model.LeaderboardType()->Subscribe([this, last = LeaderboardsType::Count](LeaderboardsType type) mutable {
        if (std::exchange(last, type) == type)
            return; // notifications may come without a change
        _loading.Cancel();
        _loading = Platform::CancellationSource();
        Load(_loading.Token()).Forget();
    });
}

void LeaderboardsSystemNodeGroup::Dispose()
{
    _choice.Dispose();
    _loading.Cancel();
    ModelBase::Dispose();
}

Platform::Task<> LeaderboardsSystemNodeGroup::Load(Platform::CancellationToken token)
{
    _localPlayerPosition.Set(k_noPosition);
    const auto best = co_await Ask(_backend, GetLeaderboardRequest{k_statistic, 0, k_maxPlayers}, token);
    if (!best)
    {
        _playerInfos.ReactiveDictionary()->Clear();
        co_return;
    }
    Show(*best);
    if (_localPlayerPosition.Get() != k_noPosition)
        co_return;

    const auto own = co_await Ask(_backend, GetLeaderboardAroundPlayerRequest{k_statistic, 1}, token);
    if (own && !own->empty())
    {
        Show(own->front());
        _localPlayerPosition.Set(own->front().position + 1);
    }
}

void LeaderboardsSystemNodeGroup::Show(const std::vector<LeaderboardEntry>& best)
{
    std::vector<std::string> ids;
    for (const auto& entry : best)
    {
        if (entry.playerId == _backend.PlayerId())
            _localPlayerPosition.Set(entry.position + 1);
        Show(entry);
        ids.push_back(entry.playerId);
    }
    Propagator::RemoveKeysExcept(*_playerInfos.ReactiveDictionary(), ids);
    _players.Set(Platform::MakeSharedList(std::move(ids)));
}

void LeaderboardsSystemNodeGroup::Show(const LeaderboardEntry& entry)
{
    _playerInfos.ReactiveDictionary()->Set(entry.playerId, ToInfo(entry, _backend.PlayerId()));
}

} // namespace ZUB
