#pragma once

#include "battle/online/GameServer.h"
#include "server/relay/RelayedBattle.h"

namespace ZUB
{

// One battle on the server: who is there, what they have pressed, and what time it is. Times are in seconds.
class RelayedMatch
{
public:
    RelayedMatch(BattleSettingsMessage settings, bool isRanked, double now)
        : _settings(std::move(settings)), _isRanked(isRanked), _madeAt(now)
    {}

    std::uint32_t id = 0;

    const std::array<std::string, 2>& PlayerIds() const { return _settings.playerIds; }
    RelayedBattle Describe(double now) const;

    // A player's connection can't begin twice, as his pass works once.
    void OnConnected(GameServer& server, Platform::ConnectionId connection, int slot, double now);
    void OnDisconnected(int slot) { _players[static_cast<std::size_t>(slot)].presence = Presence::Gone; }
    void OnMessage(GameServer& server, int slot, GameMessageCode code, Platform::PacketReader& reader, double now);

    // The player won't come. Takes effect with the next update.
    void Withdraw(int slot)
    {
        _players[static_cast<std::size_t>(slot)].hasBackedOut = true;
        _isOver = true;
    }

    // Does what is due by now.
    void Update(GameServer& server, double now);
    // Nobody is left, or it can't begin.
    bool IsOver() const { return _isOver; }

private:
    enum class Presence
    {
        Expected, // hasn't connected yet
        Loading,
        Ready,
        Gone,
    };

    struct Player
    {
        Presence presence = Presence::Expected;
        Platform::ConnectionId connection = 0;
        bool hasBackedOut = false;
        double lastMessage = 0;
        std::vector<std::uint8_t> inputs;     // confirmed: nothing changes them any more
        int overdueInputs = 0;                // decided since the last message; if none follows, the player has left
        std::array<int, 2> confirmedCounts{}; // what this player's game knows of both players' inputs
        int knownTicks = 0;                   // the most that it has ever known of both

        int InputCount() const { return static_cast<int>(inputs.size()); }
    };

    double ServerTime(double now) const;
    int Tick(double now) const;
    void Leave(GameServer& server, Player& player);
    void StartWhenReady(GameServer& server, double now);
    void DecideOverdueInputs(GameServer& server, double now);
    void TakeInputs(GameServer& server, int slot, const ClientGameInput& message, double now);
    void SendNews(GameServer& server, Player& player) const;

    const BattleSettingsMessage _settings;
    const bool _isRanked;
    const double _madeAt;
    double _lastArrival = 0;
    std::optional<double> _startedAt; // when its clock began to run
    std::array<Player, 2> _players;
    int _decidedInputs = 0;
    bool _isOver = false;
};

} // namespace ZUB
