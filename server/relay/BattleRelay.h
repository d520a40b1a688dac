#pragma once

#include "battle/online/GameServer.h"
#include "server/relay/RelayedBattle.h"

#include <future>
#include <mutex>

namespace ZUB
{

class RelayedMatch;

// Carries online battles. It hands each player's inputs to the other and keeps the clock, and it never simulates. An
// input that is overdue it decides itself, so that nobody holds the other up.
class BattleRelay final : private IGameServerHandler
{
public:
    // Port 0 takes any. Throws a std::runtime_error if the port is taken. The network must outlive this.
    BattleRelay(Platform::INetwork& network, int port);
    ~BattleRelay();

    int Port() const { return _port; }

    // Makes a battle ready and gives each player's pass, by slot. A pass lets one connection in, once, and expires
    // after 30 seconds. Any thread may call this.
    std::array<std::uint32_t, 2> StartBattle(BattleSettingsMessage settings, bool isRanked = false);
    // The player's battles that aren't over, as they are after the next update. Any thread.
    std::future<std::vector<RelayedBattle>> FindBattles(std::string playerId);
    // The player won't come: the other one doesn't wait. Nothing happens once the pass has been shown. Any thread.
    void Withdraw(std::uint32_t pass);

    // Everything else happens in here: call it all the time, on one thread. Waits up to that many milliseconds for
    // something to come.
    void Update(int patience = 0);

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
    void OnClientConnected(GameServer& server, Platform::ConnectionId connection, std::uint32_t pass) override;
    void OnClientDisconnected(GameServer& server, Platform::ConnectionId connection) override;
    void OnDataEvent(
        GameServer& server, Platform::ConnectionId connection, GameMessageCode code,
        Platform::PacketReader& reader) override;

    Platform::INetwork& _network;
    GameServer _server;
    int _port = 0;

    std::mutex _mutex;
    std::unordered_map<std::uint32_t, Seat> _passes; // that nobody has shown yet
    std::vector<std::shared_ptr<RelayedMatch>> _newMatches;
    std::vector<Seat> _withdrawnSeats;
    std::vector<std::pair<std::string, std::promise<std::vector<RelayedBattle>>>> _questions; // by player

    std::vector<std::shared_ptr<RelayedMatch>> _matches;
    std::unordered_map<Platform::ConnectionId, Seat> _seats;
};

} // namespace ZUB
