#include "server/relay/RelayedMatch.h"

#include "simulation/BattleConstants.h"
#include "simulation/GameInputActions.h"

#include <algorithm>
#include <cmath>

namespace ZUB
{
namespace
{

using Platform::ConnectionId;

constexpr auto k_idle = static_cast<std::uint8_t>(GameInputActions::Idle);
constexpr auto k_guard = static_cast<std::uint8_t>(GameInputActions::Guard);

// The clock stands at this time, in seconds, until both players are ready. Clients average the clock over 120 frames,
// so the countdown gives slow clients enough time to correct their average.
constexpr double k_startTime = -5;

constexpr double k_connectingTime = 30;
constexpr double k_opponentTime = 10; // seconds that the second player has to connect after the first
constexpr double k_loadingTime = 30;
constexpr double k_longestSilence = 10;
constexpr double k_longestBattle = 30.0 * 60;

constexpr int k_maxLate = 15;  // ticks that an input may be late
constexpr int k_maxAhead = 60; // ticks that an input may be early
constexpr int k_maxNews = 500; // inputs of a player in one message, which must fit into a datagram

} // namespace

double RelayedMatch::ServerTime(double now) const { return _startedAt ? now - *_startedAt + k_startTime : k_startTime; }

int RelayedMatch::Tick(double now) const
{
    return static_cast<int>(std::floor(ServerTime(now) * BattleConstants::TicksPerSecond));
}

RelayedBattle RelayedMatch::Describe(double now) const
{
    RelayedBattle battle{
        .id = id,
        .isRanked = _isRanked,
        .settings = _settings,
        .seconds = std::max(ServerTime(now), 0.0),
        .decidedInputs = _decidedInputs};
    for (std::size_t slot = 0; slot < 2; slot++)
    {
        battle.inputs[slot] = _players[slot].inputs;
        battle.hasBackedOut[slot] = _players[slot].hasBackedOut;
        battle.knownTicks[slot] = _players[slot].knownTicks;
    }
    return battle;
}

void RelayedMatch::OnConnected(GameServer& server, ConnectionId connection, int slot, double now)
{
    Player& player = _players[static_cast<std::size_t>(slot)];
    player.presence = Presence::Loading;
    player.connection = connection;
    _lastArrival = now;
    server.SendReliableMessage(connection, GameMessageCode::BattleSettings, [this](Platform::PacketWriter& writer) {
        _settings.Write(writer);
    });
}

void RelayedMatch::OnMessage(
    GameServer& server, int slot, GameMessageCode code, Platform::PacketReader& reader, double now)
{
    Player& player = _players[static_cast<std::size_t>(slot)];
    if (player.presence == Presence::Gone)
        return; // the message was sent before the player was disconnected
    player.lastMessage = now;
    _decidedInputs += std::exchange(player.overdueInputs, 0);
    if (code == GameMessageCode::Ready && reader.IsWhole())
        player.presence = Presence::Ready;
    else if (code == GameMessageCode::ClientGameInput)
        if (const auto message = ClientGameInput::Read(reader))
            TakeInputs(server, slot, *message, now);
}

void RelayedMatch::TakeInputs(GameServer& server, int slot, const ClientGameInput& message, double now)
{
    Player& player = _players[static_cast<std::size_t>(slot)];
    Player& other = _players[static_cast<std::size_t>(1 - slot)];
    if (message.localSlot != slot || message.inputs.firstIndex > player.InputCount() ||
        message.confirmedCounts[0] > _players[0].InputCount() || message.confirmedCounts[1] > _players[1].InputCount())
        return;
    player.confirmedCounts = message.confirmedCounts; // may decrease if packets are reordered: some inputs are resent
    player.knownTicks = std::max(player.knownTicks, std::ranges::min(message.confirmedCounts));

    const int end = std::min(message.inputs.EndIndex(), Tick(now) + k_maxAhead);
    const int known = player.InputCount();
    for (int i = known; i < end; i++)
        player.inputs.push_back(message.inputs.inputs[static_cast<std::size_t>(i - message.inputs.firstIndex)]);

    if (CountAnswer(player, now))
    {
        server.SendMessage(player.connection, GameMessageCode::ClientGameInputAck, [&](Platform::PacketWriter& writer) {
            ClientGameInputAck{message.messageId, static_cast<float>(ServerTime(now))}.Write(writer);
        });
        SendNews(server, player);
    }
    if (player.InputCount() > known)
        SendNews(server, other);
}

// Rate limit: false once the player has had enough answers in this second. Answers can be much longer than the player's
// messages, so a flood of messages could use up the server's bandwidth.
bool RelayedMatch::CountAnswer(Player& player, double now)
{
    constexpr int k_maxAnswers = 240; // per second; clients send one message each frame
    if (now - player.answersSince >= 1)
    {
        player.answersSince = now;
        player.answers = 0;
    }
    return ++player.answers <= k_maxAnswers;
}

void RelayedMatch::SendNews(GameServer& server, Player& player) const
{
    ServerGameInput message;
    bool isNew = false;
    for (std::size_t slot = 0; slot < 2; slot++)
    {
        const std::vector<std::uint8_t>& inputs = _players[slot].inputs;
        const auto first = inputs.begin() + player.confirmedCounts[slot];
        const auto count = std::min<std::ptrdiff_t>(inputs.end() - first, k_maxNews);
        message.players[slot] = {player.confirmedCounts[slot], {first, first + count}};
        isNew = isNew || count > 0;
    }
    if (isNew && player.presence != Presence::Gone)
        server.SendMessage(player.connection, GameMessageCode::ServerGameInput, [&](Platform::PacketWriter& writer) {
            message.Write(writer);
        });
}

void RelayedMatch::Leave(GameServer& server, Player& player)
{
    player.presence = Presence::Gone;
    server.Disconnect(player.connection);
}

void RelayedMatch::Update(GameServer& server, double now)
{
    if (!_startedAt)
        StartWhenReady(server, now);
    else
        DecideOverdueInputs(server, now);
    _isOver = _isOver || ServerTime(now) > k_longestBattle ||
              std::ranges::all_of(_players, [](const Player& player) { return player.presence == Presence::Gone; });
    if (!_isOver)
        return;
    for (Player& player : _players)
        if (player.presence != Presence::Gone)
            Leave(server, player);
}

void RelayedMatch::StartWhenReady(GameServer& server, double now)
{
    const auto is = [](Presence presence) {
        return [presence](const Player& player) { return player.presence == presence; };
    };
    if (std::ranges::any_of(_players, is(Presence::Expected)))
    {
        const bool isSomebodyHere = std::ranges::any_of(_players, [](const Player& p) { return p.connection != 0; });
        if (!_isOver && (now - _madeAt > k_connectingTime || (isSomebodyHere && now - _lastArrival > k_opponentTime)))
            for (int slot = 0; slot < 2; slot++)
                if (_players[static_cast<std::size_t>(slot)].presence == Presence::Expected)
                    Withdraw(slot);
        return;
    }
    for (Player& player : _players)
        if (player.presence == Presence::Loading && now - _lastArrival > k_loadingTime)
            Leave(server, player);
    if (std::ranges::none_of(_players, is(Presence::Loading)))
        _startedAt = now;
}

void RelayedMatch::DecideOverdueInputs(GameServer& server, double now)
{
    for (std::size_t slot = 0; slot < 2; slot++)
    {
        Player& player = _players[slot];
        if (player.presence == Presence::Ready && now - player.lastMessage > k_longestSilence)
            Leave(server, player);
        const bool isGone = player.presence == Presence::Gone;
        const int end = Tick(now) + 1 - (isGone ? 0 : k_maxLate);
        if (player.InputCount() >= end)
            continue;
        if (!isGone)
            player.overdueInputs += end - player.InputCount();
        const bool holdsGuard = !isGone && !player.inputs.empty() && player.inputs.back() == k_guard;
        player.inputs.resize(static_cast<std::size_t>(end), holdsGuard ? k_guard : k_idle);
        SendNews(server, _players[1 - slot]);
    }
}

} // namespace ZUB
