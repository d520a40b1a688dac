#include "services/remote/RemoteChat.h"

#include "platform/base/Log.h"
#include "services/local/Texts.h"
#include "services/remote/JsonFields.h"
#include "services/remote/OnlineRecords.h"
#include "services/remote/RemoteServer.h"

#include <deque>

namespace ZUB
{
namespace
{

constexpr int k_offline = 0;
constexpr std::size_t k_maxWaiting = 100;
constexpr int k_maxFailures = 3; // consecutive calls without an answer, until the connection counts as lost

// One connection, by long polling: there is always a pending call, which the server answers once it has news.
struct Connection
{
    ChatCall call;
    std::int64_t lastNumber = 0; // sequence number of the last text sent
    bool hasChanged = true;      // something new to send since the last call
    int callsUnderWay = 0;
    int failures = 0;
    bool isRefused = false;
    std::deque<ChatNews> news; // not yet passed on to the listener
};

Platform::Task<> Receive(std::weak_ptr<Connection> weak, Platform::Task<Platform::HttpResponse> answer)
{
    constexpr int k_good = 200;
    constexpr int k_unknownToken = 401;

    std::optional<ChatNews> news;
    bool isRefused = false;
    try
    {
        const auto response = co_await std::move(answer);
        isRefused = response.status == k_unknownToken;
        if (response.status == k_good)
            news = Platform::ReadJson<ChatNews>(response.body, "chat");
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Warning(std::string("The chat is interrupted: ") + failure.what());
    }
    const auto line = weak.lock();
    if (!line)
        co_return;
    --line->callsUnderWay;
    line->isRefused |= isRefused;
    line->failures = news ? 0 : line->failures + 1;
    if (news)
        line->news.push_back(std::move(*news));
}

class RemoteChatClient final : public IChatClient
{
public:
    RemoteChatClient(std::shared_ptr<RemoteServer> server, IChatListener& listener)
        : _server(std::move(server)), _listener(listener)
    {}
    ~RemoteChatClient() override { Leave(); }

    ChatState State() const override { return _state; }

    void Connect(const ChatSignIn& signIn) override
    {
        Leave();
        _line = std::make_shared<Connection>();
        _line->call = {
            .playerId = signIn.playerId, .token = signIn.token, .connection = RandomId(), .status = signIn.status};
        Change(ChatState::Connecting);
    }

    void Disconnect() override
    {
        Leave();
        Change(ChatState::Disconnected);
    }

    void Service() override
    {
        // Holds a reference to the connection, because the listener may end it.
        if (const auto line = _line)
        {
            while (!line->news.empty() && _line == line)
            {
                const ChatNews news = std::move(line->news.front());
                line->news.pop_front();
                Change(ChatState::Connected);
                TellState();
                Hear(line, news);
            }
            if (_line == line && (line->isRefused || line->failures >= k_maxFailures))
            {
                _line.reset();
                Change(ChatState::Disconnected);
            }
        }
        TellState();
        if (_line && (_line->hasChanged || _line->callsUnderWay == 0))
            Call(*_line);
    }

    void AddFriends(const std::vector<std::string>& playerIds) override
    {
        for (const auto& id : playerIds)
            if (_line && _line->call.friends.try_emplace(id, k_offline).second)
                _line->hasChanged = true;
    }

    void RemoveFriends(const std::vector<std::string>& playerIds) override
    {
        for (const auto& id : playerIds)
            if (_line && _line->call.friends.erase(id) > 0)
                _line->hasChanged = true;
    }

    void SetStatus(int status) override
    {
        if (_line && std::exchange(_line->call.status, status) != status)
            _line->hasChanged = true;
    }

    void SendPrivateMessage(const std::string& playerId, const std::string& text) override
    {
        if (!_line || text.size() > k_longestChatText || _line->call.texts.size() == k_maxWaiting)
            return Platform::Log::Warning("A private message can't be sent");
        _line->call.texts.push_back({++_line->lastNumber, playerId, text});
        _line->hasChanged = true;
    }

private:
    void Leave()
    {
        if (const auto line = std::exchange(_line, nullptr))
        {
            line->call.isLeaving = true;
            Call(*line);
        }
    }

    void Call(Connection& line)
    {
        ++line.call.turn;
        ++line.callsUnderWay;
        line.hasChanged = false;
        auto answer = _server->Ask(
            {.path = "/chat",
             .body = [call = line.call](const SecretExchange&) { return WriteRecord(call); },
             .ticket = _server->ticket});
        Receive(_line, std::move(answer)).Forget();
    }

    void Hear(const std::shared_ptr<Connection>& line, const ChatNews& news)
    {
        ChatCall& call = line->call;
        std::erase_if(call.texts, [&](const ChatText& text) { return text.number <= news.heard; });
        for (const auto& [player, status] : news.statuses)
        {
            const auto known = call.friends.find(player);
            if (_line == line && known != call.friends.end() && std::exchange(known->second, status) != status)
                _listener.OnStatusUpdate(player, status, std::nullopt);
        }
        for (const ChatText& text : news.texts)
            if (_line == line && text.number > call.heard)
            {
                call.heard = text.number;
                _listener.OnPrivateMessage(text.player, text.text);
            }
    }

    void Change(ChatState state)
    {
        _mustTellState |= _state != state;
        _state = state;
    }
    void TellState()
    {
        if (std::exchange(_mustTellState, false))
            _listener.OnChatStateChanged(_state);
    }

    std::shared_ptr<RemoteServer> _server;
    IChatListener& _listener;
    std::shared_ptr<Connection> _line; // null while there is no connection
    ChatState _state = ChatState::Disconnected;
    bool _mustTellState = false;
};

} // namespace

std::unique_ptr<IChatClient> RemoteChat::CreateClient(IChatListener& listener)
{
    return std::make_unique<RemoteChatClient>(_server, listener);
}

} // namespace ZUB
