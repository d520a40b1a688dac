#pragma once

#include "server/lobby/Accounts.h"
#include "server/lobby/ChatRoom.h"
#include "server/lobby/HttpsServer.h"
#include "server/lobby/Matches.h"
#include "server/lobby/Newcomers.h"
#include "server/lobby/Referee.h"
#include "services/local/LocalAvatars.h"
#include "services/remote/RemoteServer.h"

#include <array>
#include <condition_variable>
#include <thread>

namespace ZUB
{

class IAvatarStudio;

struct OnlineServerSettings
{
    int port = 9000; // 0 picks any free port
    std::string dataFolder;
    std::string economyFolder = "content/backend"; // rewards and prices
};

// The server for online play. Keeps the players' accounts, avatars, chat and battles.
class OnlineServer
{
public:
    // Throws a std::runtime_error that says why the server can't start. The studio must outlive this.
    OnlineServer(const OnlineServerSettings& settings, const IAvatarStudio& studio);
    ~OnlineServer();

    int Port() const { return _https->Port(); }
    // Battles that have ended since the last call.
    std::vector<RelayedBattle> TakeEndedBattles();

private:
    std::size_t LongestBody(const WebRequest& request) const;
    WebReply Answer(const WebRequest& request);
    WebReply AnswerForBackend(const WebRequest& request);
    BackendReply Receive(const WebRequest& request, const BackendRequest& question);
    ExecuteFunctionRequest Correct(const std::string& playerId, const ExecuteFunctionRequest& report);
    WebReply AnswerForAvatars(const WebRequest& request);
    WebReply AnswerForChat(const WebRequest& request);
    WebReply AnswerForMatches(const WebRequest& request);
    WebReply MakeTicket(const std::string& playerId, const std::string& body);
    bool Admits(Newcomers& newcomers, const WebRequest& request);
    void NoteGame(const std::string& playerId, const WebRequest& request);
    Fighter FighterOf(const std::string& playerId);

    void HearOfEndedBattles();
    void Book(const std::string& playerId, const ExecuteFunctionRequest& report);

    static double Now();

    const std::string _keyPath;
    const std::shared_ptr<PlayerTokens> _tokens; // signed with the server's key, so they survive a restart
    Accounts _accounts;
    LocalAvatars _avatars;
    // Avatar requests from one IP address take turns, so that a busy client delays hardly anybody else. The address's
    // hash selects the mutex.
    std::array<std::timed_mutex, 1000> _avatarTurns;
    Matches _matches;

    const std::string _battleContent = BattleContentVersion("content/battle");
    Referee _referee;
    std::mutex _endedMutex;
    std::vector<RelayedBattle> _ended; // ended battles for TakeEndedBattles; the referee has handled them

    std::mutex _chatMutex;
    std::condition_variable _chatChanged;
    ChatRoom _chat;
    bool _isClosing = false;

    std::mutex _newcomersMutex;
    Newcomers _newPlayers;
    Newcomers _newAvatarUsers;

    struct Game
    {
        std::string battleContent; // hash of the client's battle content
        double seen = 0;
    };
    std::mutex _gamesMutex;
    std::unordered_map<std::string, Game> _games; // by player

    std::unique_ptr<HttpsServer> _https; // its threads use all members above
    std::jthread _bookkeeper;            // its thread uses the members above, too
};

} // namespace ZUB
