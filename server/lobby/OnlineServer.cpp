#include "server/lobby/OnlineServer.h"

#include "framework/screens/FriendChallenges.h"
#include "metagame/FriendMessage.h"
#include "platform/base/File.h"
#include "platform/base/JsonNesting.h"
#include "platform/base/Log.h"
#include "server/lobby/ServerKey.h"
#include "services/AvatarAddresses.h"
#include "services/remote/BackendWire.h"
#include "services/remote/JsonFields.h"

#include <algorithm>
#include <future>
#include <ranges>

namespace ZUB
{
namespace
{

using std::chrono::seconds;

constexpr seconds k_longestAvatarWork{60};
constexpr std::size_t k_maxFriends = 400; // 200 whom the player added, and 200 who added the player
constexpr std::size_t k_longestId = 64;   // bytes
constexpr seconds k_bookkeeping{1};       // between two checks for ended battles
constexpr seconds k_chatWait{4};
constexpr seconds k_chatLook{1}; // between two checks for friends who have left, while a chat call is pending

std::string MakeKey(const std::string& path)
{
    MakeServerKey(path);
    return path;
}

std::string HeaderOf(const WebRequest& request, const char* name)
{
    const auto header = request.headers.find(name);
    return header == request.headers.end() ? "" : header->second;
}

std::string TicketOf(const WebRequest& request)
{
    constexpr std::string_view k_bearer = "Bearer ";
    const auto header = HeaderOf(request, "Authorization");
    return header.starts_with(k_bearer) ? header.substr(k_bearer.size()) : "";
}

// The createAccount flag of a sign-in request; null for other requests.
bool* FindCreation(BackendRequest& request)
{
    return std::visit(
        [](auto& typed) -> bool* {
            if constexpr (requires { typed.createAccount; })
                return &typed.createAccount;
            else
                return nullptr;
        },
        request);
}

} // namespace

OnlineServer::OnlineServer(const OnlineServerSettings& settings, const IAvatarStudio& studio)
    : _keyPath(MakeKey(settings.dataFolder + "/server.pem")),
      _tokens(std::make_shared<PlayerTokens>(Digest("players" + Platform::ReadFile(_keyPath)))),
      _accounts(settings.dataFolder + "/players.db", settings.economyFolder, _tokens),
      _avatars({.folder = settings.dataFolder + "/avatars"}, studio), _matches(settings.port),
      _referee(
          settings.dataFolder + "/battles.json",
          [this](const std::string& playerId, const ExecuteFunctionRequest& report) { Book(playerId, report); }, Now()),
      _chat([this](const std::string& sender, const std::string& receiver, const std::string& text) {
          if (const auto message = ReadFriendMessage(text);
              message && Says(*message, FriendChallengeMessageIds::AcceptChallengeMessage))
              _matches.Accept(sender, receiver);
      }),
      _https(std::make_unique<HttpsServer>(
          _keyPath, _matches.Port(), [this](const WebRequest& request) { return LongestBody(request); },
          [this](const WebRequest& request) { return Answer(request); })),
      _bookkeeper([this](const std::stop_token& stop) {
          std::mutex mutex;
          std::unique_lock lock(mutex);
          std::condition_variable_any pause;
          while (!pause.wait_for(lock, stop, k_bookkeeping, [&] { return stop.stop_requested(); }))
          {
              HearOfEndedBattles();
              _referee.Update(Now());
          }
      })
{}

OnlineServer::~OnlineServer()
{
    _matches.Close(); // first, because closing the HTTPS connections may take seconds
    {
        const std::scoped_lock lock(_chatMutex);
        _isClosing = true;
    }
    _chatChanged.notify_all();
    _https.reset();
    _bookkeeper = {};
    HearOfEndedBattles();
}

std::vector<RelayedBattle> OnlineServer::TakeEndedBattles()
{
    const std::scoped_lock lock(_endedMutex);
    return std::exchange(_ended, {});
}

void OnlineServer::HearOfEndedBattles()
{
    const std::scoped_lock lock(_endedMutex);
    for (RelayedBattle& battle : _matches.TakeEndedBattles())
    {
        try
        {
            _referee.End(battle, Now());
        }
        catch (const std::exception& failure) // one faulty battle must not affect the others
        {
            Platform::Log::Error("A battle can't be judged: " + std::string(failure.what()));
        }
        _ended.push_back(std::move(battle));
    }
}

void OnlineServer::Book(const std::string& playerId, const ExecuteFunctionRequest& report)
{
    const auto reply = _accounts.Answer(_tokens->TicketOf(playerId), report);
    if (const auto* const error = std::get_if<BackendError>(&reply))
        Platform::Log::Error("A battle's result is lost: " + error->Report());
}

double OnlineServer::Now()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Clients that haven't signed in yet can only sign in, which takes few bytes.
std::size_t OnlineServer::LongestBody(const WebRequest& request) const
{
    constexpr std::size_t k_signIn = std::size_t{64} << 10;
    constexpr std::size_t k_default = std::size_t{2} << 20;
    constexpr std::size_t k_photo = std::size_t{12} << 20; // the largest photo of 1920 x 1080 pixels
    if (!_tokens->PlayerOf(TicketOf(request)))
        return k_signIn;
    return request.address == "/avatars" ? k_photo : k_default;
}

WebReply OnlineServer::Answer(const WebRequest& request)
{
    constexpr std::size_t k_maxElements = 20'000;
    if (Platform::CountElements(request.body) > k_maxElements)
        return {413, "Nobody has so much to say"};
    try
    {
        if (request.address == "/backend")
            return AnswerForBackend(request);
        if (request.address == "/avatars")
            return AnswerForAvatars(request);
        if (request.address == "/chat")
            return AnswerForChat(request);
        if (request.address == "/ping")
            return {200, ""};
        return AnswerForMatches(request);
    }
    catch (const BackendException& refusal)
    {
        return {403, refusal.Error().message};
    }
    catch (const Platform::JsonError& damage)
    {
        return {400, damage.what()};
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Error("A request failed: " + std::string(failure.what()));
        return {500, "It didn't work"};
    }
}

WebReply OnlineServer::AnswerForBackend(const WebRequest& request)
{
    const BackendRequest question = ReadRequest(request.body);
    try
    {
        const BackendReply reply = Receive(request, question);
        if (const auto* const signIn = std::get_if<SignInAnswer>(&reply))
            _referee.NoteLoad(signIn->playerId, Now());
        else if (std::holds_alternative<GetPlayerInfoRequest>(question))
            _referee.NoteLoad(_accounts.PlayerOf(TicketOf(request)), Now());
        return {200, WriteReply(reply)};
    }
    catch (const BackendException& refusal)
    {
        return {200, WriteReply(refusal.Error())};
    }
}

BackendReply OnlineServer::Receive(const WebRequest& request, const BackendRequest& question)
{
    const std::string ticket = TicketOf(request);
    if (const auto* const call = std::get_if<ExecuteFunctionRequest>(&question);
        call && call->functionName == "BattleFinished")
        return _accounts.Answer(ticket, Correct(_accounts.PlayerOf(ticket), *call));

    // New accounts are rate-limited by IP address, but existing players can always sign in. So this first tries to sign
    // in without creating an account.
    BackendRequest signIn = question;
    bool* const createsAccount = FindCreation(signIn);
    if (!createsAccount || !std::exchange(*createsAccount, false))
        return _accounts.Answer(ticket, question);
    auto reply = _accounts.Answer(ticket, signIn);
    const auto* const error = std::get_if<BackendError>(&reply);
    if (!error || !error->Is(BackendErrorCode::AccountNotFound))
        return reply;
    if (!Admits(_newPlayers, request))
        throw BackendException({BackendErrorCode::Refused, "Too many new players come from this address"});
    return _accounts.Answer(ticket, question);
}

ExecuteFunctionRequest OnlineServer::Correct(const std::string& playerId, const ExecuteFunctionRequest& report)
{
    // Asks for the running battles before the ended ones. In the other order, a battle that ends in between is missed.
    const auto battles = _matches.FindRankedBattles(playerId);
    HearOfEndedBattles();
    return _referee.Correct(playerId, report, battles, Now());
}

bool OnlineServer::Admits(Newcomers& newcomers, const WebRequest& request)
{
    const std::scoped_lock lock(_newcomersMutex);
    return newcomers.Admit(HeaderOf(request, k_callerHeader), Now());
}

WebReply OnlineServer::AnswerForAvatars(const WebRequest& request)
{
    auto question = Platform::ReadJson<WebRequest>(request.body, "request");
    if (question.method == "POST" && question.address.starts_with(std::string(k_avatarApiEndpoint) + "v1/users") &&
        !Admits(_newAvatarUsers, request))
        return {429, "Too many new players come from this address"};

    // Icons are made on a thread of their own, so they don't wait for other requests.
    const bool isIcon = question.address.starts_with(std::string(k_avatarApiEndpoint) + "v1/icons/");
    const auto end = std::chrono::steady_clock::now() + k_longestAvatarWork;
    const auto caller = std::hash<std::string>()(HeaderOf(request, k_callerHeader) + (isIcon ? " icons" : ""));
    const std::unique_lock turn(_avatarTurns[caller % _avatarTurns.size()], end);
    const auto reply = std::make_shared<std::promise<WebReply>>();
    auto answer = reply->get_future();
    if (turn)
        _avatars.Handle(std::move(question), [reply](WebReply made) { reply->set_value(std::move(made)); });
    if (answer.wait_until(end) != std::future_status::ready)
        return {503, "The avatar service is busy"};
    return answer.get();
}

WebReply OnlineServer::AnswerForChat(const WebRequest& request)
{
    const auto call = Platform::ReadJson<ChatCall>(request.body, "chat");
    if (!_tokens->IsValid(call.playerId, call.token))
        return {401, "The chat doesn't know the player's token"};
    const auto isTooLong = [](const std::string& id) { return id.size() > k_longestId; };
    if (call.friends.size() > k_maxFriends || isTooLong(call.connection) ||
        std::ranges::any_of(call.friends | std::views::keys, isTooLong))
        return {400, "Nobody has so many friends, or such long ids"};
    NoteGame(call.playerId, request);
    auto addedFriends = _accounts.AddedFriends(call.playerId);

    const auto end = std::chrono::steady_clock::now() + k_chatWait;
    std::unique_lock lock(_chatMutex);
    _chat.Take(call, std::move(addedFriends), Now());
    _chatChanged.notify_all();
    while (true)
    {
        if (auto news = _chat.News(call, Now()))
            return {200, WriteRecord(*news)};
        if (_isClosing || std::chrono::steady_clock::now() >= end)
            return {200, WriteRecord(ChatNews())};
        _chatChanged.wait_for(lock, k_chatLook);
    }
}

WebReply OnlineServer::AnswerForMatches(const WebRequest& request)
{
    constexpr std::string_view k_tickets = "/tickets";
    if (request.address == "/pass")
    {
        const auto pass = _matches.PassOf(_accounts.PlayerOf(TicketOf(request)));
        return pass ? WebReply{200, WriteRecord(PassNews{*pass})} : WebReply{404, "There is no battle for the player"};
    }
    if (!request.address.starts_with(k_tickets))
        return {404, "There is nothing here"};

    const auto playerId = _accounts.PlayerOf(TicketOf(request));
    NoteGame(playerId, request);
    if (request.method == "POST")
        return MakeTicket(playerId, request.body);
    const auto ticketId = request.address.substr(std::min(k_tickets.size() + 1, request.address.size()));
    if (request.method == "DELETE")
    {
        _matches.Cancel(playerId, ticketId);
        return {200, ""};
    }
    const auto status = _matches.Ask(playerId, ticketId);
    return status ? WebReply{200, WriteRecord(TicketNews{ticketId, static_cast<int>(*status)})}
                  : WebReply{404, "There is no such ticket"};
}

void OnlineServer::NoteGame(const std::string& playerId, const WebRequest& request)
{
    constexpr double k_forgotten = 60; // seconds without a request; clients in use send chat requests far more often
    const double now = Now();
    const std::scoped_lock lock(_gamesMutex);
    std::erase_if(_games, [now](const auto& entry) { return now - entry.second.seen > k_forgotten; });
    _games[playerId] = {HeaderOf(request, "Battle-Content"), now};
}

Fighter OnlineServer::FighterOf(const std::string& playerId)
{
    auto properties = _accounts.PropertiesOf(playerId);
    const std::scoped_lock lock(_gamesMutex);
    return {playerId, _games[playerId].battleContent, std::move(properties)};
}

WebReply OnlineServer::MakeTicket(const std::string& playerId, const std::string& body)
{
    const auto players = Platform::ReadJson<TicketCall>(body, "ticket").playerIds;
    const bool isForTwo = players.size() == 2;
    if ((players.size() != 1 && !isForTwo) || players[0] != playerId)
        throw BackendException({BackendErrorCode::Refused, "Nobody looks for a fight in another's name"});
    if (!isForTwo)
    {
        Fighter fighter = FighterOf(playerId);
        if (fighter.battleContent != _battleContent) // the server couldn't simulate the battle
            return {k_versionMismatch, "The server has another version of the game"};
        return {200, WriteRecord(TicketNews{.id = _matches.Look(std::move(fighter))})};
    }
    if (!_matches.TakeAcceptance(players[1], playerId))
        throw BackendException({BackendErrorCode::Refused, "The friend hasn't accepted the challenge"});
    _accounts.Befriend(playerId, players[1]); // so that each one's chat queue reserves room for the other
    return {200, WriteRecord(TicketNews{.id = _matches.Fight({FighterOf(playerId), FighterOf(players[1])})})};
}

} // namespace ZUB
