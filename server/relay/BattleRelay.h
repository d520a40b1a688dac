#pragma once

#include "battle/online/GameServer.h"
#include "server/relay/RelayedBattle.h"

#include <future>
#include <mutex>

namespace ZUB
{

class RelayedMatch;

// Relays online battles: it forwards each player's inputs to the opponent and keeps the clock, but never simulates. It
// decides overdue inputs itself, so that nobody holds up the opponent.
class BattleRelay final : private IGameServerHandler
{
public:
    // Port 0 picks any free port. Throws a std::runtime_error if the port is taken. The network must outlive this.
    BattleRelay(Platform::INetwork& network, int port);
    ~BattleRelay();

    int Port() const { return _port; }

    // Creates a battle and returns each player's pass, by slot. A pass admits one connection, once, and expires after
    // 30 seconds. It replaces the player's former pass, and joining ends the player's former battle: otherwise, two
    // players could take up all connections with battles between them. Thread-safe.
    std::array<std::uint32_t, 2> StartBattle(BattleSettingsMessage settings, bool isRanked = false);
    // The player's battles that aren't over, as of the next update. Thread-safe.
    std::future<std::vector<RelayedBattle>> FindBattles(std::string playerId);
    // Cancels a battle that the player won't join, so that the opponent needn't wait. Does nothing once the pass has
    // been used. Thread-safe.
    void Withdraw(std::uint32_t pass);

    // Does all other work: call it continuously, on one thread. Waits up to timeoutMs for packets.
    void Update(int timeoutMs = 0);

    // Called within Update, for each battle that is over.
    std::function<void(const RelayedBattle&)> onBattleEnded;

private:
    struct Seat
    {
        std::shared_ptr<RelayedMatch> match;
        int slot = 0;
    };

    void AnswerQuestions();
    void EndMatches();
    void LeaveFormerBattle(GameServer& server, const Seat& next);
    static const std::string& PlayerIn(const Seat& seat);
    void OnClientConnected(GameServer& server, Platform::ConnectionId connection, std::uint32_t pass) override;
    void OnClientDisconnected(GameServer& server, Platform::ConnectionId connection) override;
    void OnDataEvent(
        GameServer& server, Platform::ConnectionId connection, GameMessageCode code,
        Platform::PacketReader& reader) override;

    Platform::INetwork& _network;
    GameServer _server;
    int _port = 0;

    std::mutex _mutex;
    std::unordered_map<std::uint32_t, Seat> _passes; // only those not used yet
    std::vector<std::shared_ptr<RelayedMatch>> _newMatches;
    std::vector<Seat> _withdrawnSeats;
    // Pending FindBattles calls, by player.
    std::vector<std::pair<std::string, std::promise<std::vector<RelayedBattle>>>> _questions;

    std::vector<std::shared_ptr<RelayedMatch>> _matches;
    std::unordered_map<Platform::ConnectionId, Seat> _seats;
};

} // namespace ZUB
