#include "server/lobby/Matches.h"

#include "battle/content/Arenas.h"
#include "battle/content/BattleContent.h"
#include "platform/assets/AssetFolder.h"

namespace ZUB
{
namespace
{

constexpr int k_relayTimeout = 5;          // ms
constexpr double k_longestAcceptance = 30; // seconds that an accepted challenge stays valid
constexpr double k_longestPass = 60;       // seconds that a pass is kept; the relay has stopped accepting it by then

} // namespace

Matches::Matches(int port)
    : _relay(std::make_unique<BattleRelay>(_network, port)), _port(_relay->Port()),
      _arena(LoadBattleContent<Arenas>(*OpenBattleContent(), "Arenas")->fight)
{
    _relay->onBattleEnded = [this](const RelayedBattle& battle) {
        const std::scoped_lock lock(_mutex);
        if (battle.isRanked && battle.seconds == 0)
            _pairing.CallOff(battle, Now());
        _ended.push_back(battle);
    };
    _thread = std::thread([this] {
        while (!_isClosing)
            _relay->Update(k_relayTimeout);
    });
}

void Matches::Close()
{
    _isClosing = true;
    if (_thread.joinable())
        _thread.join();
    const std::scoped_lock lock(_mutex);
    _relay.reset();
}

std::string Matches::Look(Fighter fighter)
{
    const std::scoped_lock lock(_mutex);
    Withdraw(fighter.playerId);
    // Revokes the player's accepted challenges, because a friend's battle would replace this search.
    std::erase_if(_acceptances, [&](const auto& entry) { return entry.first.first == fighter.playerId; });
    return _pairing.Look(std::move(fighter), Now());
}

std::string Matches::Fight(std::array<Fighter, 2> fighters)
{
    const std::scoped_lock lock(_mutex);
    return _pairing.Fight(std::move(fighters), Now());
}

std::optional<AssignmentStatus> Matches::Ask(const std::string& playerId, const std::string& ticketId)
{
    const std::scoped_lock lock(_mutex);
    return _pairing.Ask(playerId, ticketId, Now());
}

void Matches::Cancel(const std::string& playerId, const std::string& ticketId)
{
    const std::scoped_lock lock(_mutex);
    if (_pairing.Cancel(playerId, ticketId) == AssignmentStatus::Found)
        Withdraw(playerId);
}

// Cancels the player's latest battle if they never joined it.
void Matches::Withdraw(const std::string& playerId)
{
    if (const auto pass = _passes.find(playerId); pass != _passes.end() && _relay)
        _relay->Withdraw(pass->second.number);
}

std::optional<std::uint32_t> Matches::PassOf(const std::string& playerId)
{
    const std::scoped_lock lock(_mutex);
    const auto pass = _passes.find(playerId);
    return pass == _passes.end() ? std::nullopt : std::optional(pass->second.number);
}

void Matches::Accept(const std::string& friendId, const std::string& challengerId)
{
    const std::scoped_lock lock(_mutex);
    std::erase_if(_acceptances, [this](const auto& entry) { return Now() - entry.second > k_longestAcceptance; });
    _acceptances[{friendId, challengerId}] = Now();
}

bool Matches::TakeAcceptance(const std::string& friendId, const std::string& challengerId)
{
    const std::scoped_lock lock(_mutex);
    const auto acceptance = _acceptances.extract({friendId, challengerId});
    return !acceptance.empty() && Now() - acceptance.mapped() <= k_longestAcceptance;
}

std::vector<RelayedBattle> Matches::FindRankedBattles(const std::string& playerId)
{
    std::unique_lock lock(_mutex);
    if (!_relay || _isClosing)
        return {};
    auto answer = _relay->FindBattles(playerId);
    lock.unlock();
    try
    {
        auto battles = answer.get();
        std::erase_if(battles, [](const RelayedBattle& battle) { return !battle.isRanked || battle.seconds == 0; });
        return battles;
    }
    catch (const std::future_error&) // the relay was closed before it answered
    {
        return {};
    }
}

std::vector<RelayedBattle> Matches::TakeEndedBattles()
{
    const std::scoped_lock lock(_mutex);
    return std::exchange(_ended, {});
}

std::uint32_t Matches::Start(const std::array<Fighter, 2>& fighters, bool isRanked)
{
    if (!_relay)
        return 0;
    const auto passes = _relay->StartBattle(
        {.arena = _arena,
         .playerIds = {fighters[0].playerId, fighters[1].playerId},
         .players = {fighters[0].properties, fighters[1].properties}},
        isRanked);
    std::erase_if(_passes, [this](const auto& entry) { return Now() - entry.second.since > k_longestPass; });
    for (std::size_t i = 0; i < passes.size(); ++i)
        _passes[fighters[i].playerId] = {passes[i], Now()};
    return passes[0];
}

} // namespace ZUB
