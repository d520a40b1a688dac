#pragma once

#include "platform/net/ENetNetwork.h"
#include "server/lobby/Pairing.h"
#include "server/relay/BattleRelay.h"

#include <atomic>
#include <thread>

namespace ZUB
{

// Matchmaking, and the relay for the resulting battles, which runs on a thread of its own. Thread-safe.
class Matches
{
public:
    // Port 0 picks any free port. Throws a std::runtime_error if the port is taken.
    explicit Matches(int port);
    ~Matches() { Close(); }
    Matches(const Matches&) = delete;
    Matches& operator=(const Matches&) = delete;

    int Port() const { return _port; }
    // Ends all battles, disconnects their players at once, and starts no more battles.
    void Close();

    std::string Look(Fighter fighter);
    std::string Fight(std::array<Fighter, 2> fighters);
    std::optional<AssignmentStatus> Ask(const std::string& playerId, const std::string& ticketId);
    void Cancel(const std::string& playerId, const std::string& ticketId);

    // The player's pass for joining their latest battle; nothing if there was none, or if the pass has expired.
    std::optional<std::uint32_t> PassOf(const std::string& playerId);

    // Call this when the friend has accepted the challenge and waits for the battle.
    void Accept(const std::string& friendId, const std::string& challengerId);
    // Whether the friend has accepted the challenge. Uses up the acceptance, so a second call returns false.
    bool TakeAcceptance(const std::string& friendId, const std::string& challengerId);

    // The player's ranked battles that have begun and that the relay hasn't ended yet.
    std::vector<RelayedBattle> FindRankedBattles(const std::string& playerId);
    // Battles that have ended since the last call.
    std::vector<RelayedBattle> TakeEndedBattles();

private:
    double Now() const { return _network.Now(); }
    std::uint32_t Start(const std::array<Fighter, 2>& fighters, bool isRanked);
    void Withdraw(const std::string& playerId);

    struct Pass
    {
        std::uint32_t number = 0;
        double since = 0;
    };

    Platform::ENetNetwork _network;
    std::unique_ptr<BattleRelay> _relay; // null once it is closed
    const int _port;
    const std::string _arena;

    std::mutex _mutex; // never held for long, because the relay's thread needs it when a battle ends
    Pairing _pairing{
        [this](const std::array<Fighter, 2>& fighters, bool isRanked) { return Start(fighters, isRanked); }};
    std::unordered_map<std::string, Pass> _passes;                      // by player
    std::map<std::pair<std::string, std::string>, double> _acceptances; // time of acceptance, by friend and challenger
    std::vector<RelayedBattle> _ended;

    std::atomic<bool> _isClosing = false;
    std::thread _thread; // declared last, because it uses the other members
};

} // namespace ZUB
