#pragma once

#include "server/lobby/Accounts.h"
#include "server/lobby/ChatRoom.h"
#include "server/lobby/HttpsServer.h"
#include "server/lobby/Matches.h"
#include "server/lobby/Newcomers.h"
#include "server/lobby/Referee.h"
#include "services/local/LocalAvatars.h"
#include "services/remote/RemoteServer.h"

#include <condition_variable>
#include <thread>

namespace ZUB
{

class IAvatarStudio;

struct OnlineServerSettings
{
    int port = 9000; // 0 takes any
    std::string dataFolder;
    std::string economyFolder = "content/backend"; // rewards and prices
};

// What players on several machines share: their accounts, avatars, chat and battles.
class OnlineServer
{
public:
    // Throws a std::runtime_error that says why it can't begin. The studio must outlive this.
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
    std::timed_mutex& AvatarTurnOf(const std::string& address);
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
    std::mutex _turnsMutex;
    std::map<std::string, std::timed_mutex> _avatarTurns; // by address, so a busy client delays only itself
    Matches _matches;

    const std::string _battleContent = BattleContentVersion("content/battle");
    Referee _referee;
    std::mutex _endedMutex;
    std::vector<RelayedBattle> _ended; // that the referee has handled

    std::mutex _chatMutex;
    std::condition_variable _chatChanged;
    ChatRoom _chat;
    bool _isClosing = false;

    std::mutex _newcomersMutex;
    Newcomers _newPlayers;
    Newcomers _newAvatarUsers;

    std::mutex _gamesMutex;
    std::unordered_map<std::string, std::string> _battleContents; // of each player's game

    std::unique_ptr<HttpsServer> _https; // its threads use all members above
    std::jthread _bookkeeper;            // so does this one
};

} // namespace ZUB
