#include "server/relay/BattleRelay.h"

#include "platform/base/Text.h"
#include "server/relay/RelayedMatch.h"

#include <random>

namespace ZUB
{

using Platform::ConnectionId;

BattleRelay::BattleRelay(Platform::INetwork& network, int port) : _network(network), _server(network)
{
    const auto isValid = [this](std::uint32_t pass) {
        const std::lock_guard lock(_mutex);
        return _passes.contains(pass);
    };
    if (!_server.Connect(port, isValid))
        throw std::runtime_error(Platform::Format("Port {0} is taken.", port));
    _port = _server.Port();
}

BattleRelay::~BattleRelay() = default;

std::array<std::uint32_t, 2> BattleRelay::StartBattle(BattleSettingsMessage settings, bool isRanked)
{
    // Not Platform::Random, because passes must be unpredictable.
    std::random_device random;
    const auto match = std::make_shared<RelayedMatch>(std::move(settings), isRanked, _network.Now());
    const std::lock_guard lock(_mutex);
    std::erase_if(_passes, [&](const auto& entry) {
        const Seat& seat = entry.second;
        const bool isFormer = std::ranges::count(match->PlayerIds(), PlayerIn(seat)) > 0;
        if (isFormer)
            _withdrawnSeats.push_back(seat);
        return isFormer;
    });
    std::array<std::uint32_t, 2> passes{};
    for (int slot = 0; slot < 2; slot++)
    {
        std::uint32_t& pass = passes[static_cast<std::size_t>(slot)];
        do
            pass = random();
        while (!_passes.try_emplace(pass, Seat{match, slot}).second);
    }
    match->id = passes[0];
    _newMatches.push_back(match);
    return passes;
}

std::future<std::vector<RelayedBattle>> BattleRelay::FindBattles(std::string playerId)
{
    const std::lock_guard lock(_mutex);
    return _questions.emplace_back(std::move(playerId), std::promise<std::vector<RelayedBattle>>()).second.get_future();
}

void BattleRelay::Withdraw(std::uint32_t pass)
{
    const std::lock_guard lock(_mutex);
    if (const auto seat = _passes.extract(pass))
        _withdrawnSeats.push_back(seat.mapped());
}

void BattleRelay::Update(int timeoutMs)
{
    _server.Receive(timeoutMs);
    {
        const std::lock_guard lock(_mutex);
        _matches.insert(_matches.end(), _newMatches.begin(), _newMatches.end());
        _newMatches.clear();
        for (const Seat& seat : std::exchange(_withdrawnSeats, {}))
            seat.match->Withdraw(seat.slot);
    }
    _server.Service(*this);
    for (const auto& match : _matches)
        match->Update(_server, _network.Now());
    EndMatches();
    AnswerQuestions(); // after EndMatches, so that a battle missing from the answer was already reported as ended
    _server.FlushSend();
}

void BattleRelay::AnswerQuestions()
{
    std::unique_lock lock(_mutex);
    auto questions = std::exchange(_questions, {});
    lock.unlock();
    for (auto& [playerId, answer] : questions)
    {
        std::vector<RelayedBattle> battles;
        for (const auto& match : _matches)
            if (std::ranges::count(match->PlayerIds(), playerId) > 0)
                battles.push_back(match->Describe(_network.Now()));
        answer.set_value(std::move(battles));
    }
}

void BattleRelay::EndMatches()
{
    const auto over = std::ranges::partition(_matches, [](const auto& match) { return !match->IsOver(); });
    if (over.empty())
        return;
    const std::vector<std::shared_ptr<RelayedMatch>> ended(over.begin(), over.end());
    _matches.erase(over.begin(), over.end());

    const auto isOver = [](const auto& entry) { return entry.second.match->IsOver(); };
    std::erase_if(_seats, isOver);
    {
        const std::lock_guard lock(_mutex);
        std::erase_if(_passes, isOver);
    }
    for (const auto& match : ended)
        if (onBattleEnded)
            onBattleEnded(match->Describe(_network.Now()));
}

void BattleRelay::OnClientConnected(GameServer& server, ConnectionId connection, std::uint32_t pass)
{
    std::unique_lock lock(_mutex);
    const auto found = _passes.extract(pass);
    lock.unlock();
    if (found.empty())
    {
        server.Disconnect(connection);
        return;
    }
    LeaveFormerBattle(server, found.mapped());
    const Seat& seat = _seats[connection] = found.mapped();
    seat.match->OnConnected(server, connection, seat.slot, _network.Now());
}

void BattleRelay::LeaveFormerBattle(GameServer& server, const Seat& next)
{
    std::erase_if(_seats, [&](const auto& entry) {
        const auto& [connection, seat] = entry;
        if (seat.match == next.match || PlayerIn(seat) != PlayerIn(next))
            return false;
        server.Disconnect(connection);
        seat.match->OnDisconnected(seat.slot);
        return true;
    });
}

const std::string& BattleRelay::PlayerIn(const Seat& seat)
{
    return seat.match->PlayerIds()[static_cast<std::size_t>(seat.slot)];
}

void BattleRelay::OnClientDisconnected(GameServer& /*server*/, ConnectionId connection)
{
    if (const auto seat = _seats.extract(connection))
        seat.mapped().match->OnDisconnected(seat.mapped().slot);
}

void BattleRelay::OnDataEvent(
    GameServer& server, ConnectionId connection, GameMessageCode code, Platform::PacketReader& reader)
{
    if (const auto seat = _seats.find(connection); seat != _seats.end())
        seat->second.match->OnMessage(server, seat->second.slot, code, reader, _network.Now());
}

} // namespace ZUB
