#pragma once

#include "battle/online/GameServer.h"
#include "server/relay/RelayedBattle.h"

namespace ZUB
{

// One battle on the relay: its players' presence and inputs, and its clock. Times are in seconds.
class RelayedMatch
{
public:
    RelayedMatch(BattleSettingsMessage settings, bool isRanked, double now)
        : _settings(std::move(settings)), _isRanked(isRanked), _madeAt(now)
    {}

    std::uint32_t id = 0;

    const std::array<std::string, 2>& PlayerIds() const { return _settings.playerIds; }
    RelayedBattle Describe(double now) const;

    // Called only once for each player, because a pass admits only one connection.
    void OnConnected(GameServer& server, Platform::ConnectionId connection, int slot, double now);
    void OnDisconnected(int slot) { _players[static_cast<std::size_t>(slot)].presence = Presence::Gone; }
    void OnMessage(GameServer& server, int slot, GameMessageCode code, Platform::PacketReader& reader, double now);

    // Ends the battle at the next update, because this player won't join it.
    void Withdraw(int slot)
    {
        _players[static_cast<std::size_t>(slot)].hasBackedOut = true;
        _isOver = true;
    }

    void Update(GameServer& server, double now);
    // Whether the battle is over: nobody is left, it can't begin, or it has taken too long.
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
        double answersSince = 0;
        int answers = 0;                  // input messages accepted since answersSince; limits the relay's answers
        std::vector<std::uint8_t> inputs; // final: they never change again
        // Overdue inputs that the relay decided since the player's last message. They are only counted once another
        // message shows that the player is still there.
        int overdueInputs = 0;
        std::array<int, 2> confirmedCounts{}; // inputs that this player's client has acknowledged, by slot
        int knownTicks = 0;                   // ticks for which the client has both inputs; never decreases

        int InputCount() const { return static_cast<int>(inputs.size()); }
    };

    double ServerTime(double now) const;
    int Tick(double now) const;
    void Leave(GameServer& server, Player& player);
    void StartWhenReady(GameServer& server, double now);
    void DecideOverdueInputs(GameServer& server, double now);
    void TakeInputs(GameServer& server, int slot, const ClientGameInput& message, double now);
    static bool CountAnswer(Player& player, double now);
    void SendNews(GameServer& server, Player& player) const;

    const BattleSettingsMessage _settings;
    const bool _isRanked;
    const double _madeAt;
    double _lastArrival = 0;
    std::optional<double> _startedAt; // when the battle's clock started
    std::array<Player, 2> _players;
    int _decidedInputs = 0;
    bool _isOver = false;
};

} // namespace ZUB
