#include "services/local/LocalChat.h"

#include "platform/base/Log.h"
#include "services/local/ChatSocket.h"
#include "services/local/PlayerTokens.h"

#include <deque>
#include <map>
#include <set>

namespace ZUB
{
namespace
{

constexpr int k_offline = 0;

// A message's first byte. The text or the status follows.
constexpr char k_text = 'T';
constexpr char k_status = 'S';
constexpr char k_question = '?'; // requests the receiver's status; the sender's status follows

class LocalChatClient final : public IChatClient
{
public:
    LocalChatClient(std::string folder, std::shared_ptr<const PlayerTokens> tokens, IChatListener& listener)
        : _folder(std::move(folder)), _tokens(std::move(tokens)), _listener(listener)
    {}
    ~LocalChatClient() override { Leave(); }

    ChatState State() const override { return _socket ? ChatState::Connected : ChatState::Disconnected; }

    void Connect(const ChatSignIn& signIn) override
    {
        Leave();
        _mustTellState = true;
        if (!_tokens->IsValid(signIn.playerId, signIn.token))
            return Platform::Log::Warning("The chat doesn't know the player's token");
        try
        {
            _socket = std::make_unique<ChatSocket>(_folder, signIn.playerId);
            _status = signIn.status;
        }
        catch (const std::exception& error)
        {
            Platform::Log::Error(error.what());
        }
    }

    void Disconnect() override
    {
        if (!_socket)
            return;
        Leave();
        _mustTellState = true;
    }

    void Service() override
    {
        if (std::exchange(_mustTellState, false))
            _listener.OnChatStateChanged(State());
        if (!_socket)
            return;
        Receive();
        SendTexts();
        LookAfterFriends();
    }

    void AddFriends(const std::vector<std::string>& playerIds) override
    {
        if (_socket)
            for (const auto& id : playerIds)
                _friends.try_emplace(id);
    }

    void RemoveFriends(const std::vector<std::string>& playerIds) override
    {
        for (const auto& id : playerIds)
            if (const auto removed = _friends.extract(id); removed && _socket && removed.mapped().status != k_offline)
                _socket->Send(id, StatusMessage(k_status, k_offline)); // the former friend sees this player offline
    }

    void SetStatus(int status) override
    {
        if (std::exchange(_status, status) == status)
            return;
        for (auto& [id, other] : _friends)
            if (other.status != k_offline)
                Tell(id, other, k_status);
    }

    void SendPrivateMessage(const std::string& playerId, const std::string& text) override
    {
        if (!_socket || text.size() >= ChatSocket::k_longestContent || _texts.size() == k_maxWaiting)
            return Platform::Log::Warning("A private message can't be sent");
        _texts.emplace_back(playerId, k_text + text);
        SendTexts();
    }

private:
    struct Friend
    {
        int status = k_offline;
        bool knowsStatus = false; // whether this friend has received our status
    };

    static constexpr std::size_t k_maxWaiting = 100;
    static constexpr int k_maxAtOnce = 100;
    // Each friend is checked once in this many calls of Service.
    static constexpr std::size_t k_round = 30;

    void Leave()
    {
        if (_socket)
            for (const auto& [id, other] : _friends)
                if (other.status != k_offline)
                    _socket->Send(id, StatusMessage(k_status, k_offline));
        _socket.reset();
        _friends.clear();
        _texts.clear();
    }

    static std::string StatusMessage(char kind, int status) { return kind + std::to_string(status); }

    void Receive()
    {
        for (int i = 0; i < k_maxAtOnce && _socket; ++i)
        {
            const auto datagram = _socket->Receive();
            if (!datagram)
                return;
            const auto& [sender, content] = *datagram;
            if (content.starts_with(k_text))
                _listener.OnPrivateMessage(sender, content.substr(1));
            else if (content.size() == 2 && content[1] >= '0' && content[1] <= '9')
                ReceiveStatus(sender, content[0], content[1] - '0');
        }
    }

    void ReceiveStatus(const std::string& sender, char kind, int status)
    {
        const auto other = _friends.find(sender);
        if (other == _friends.end())
            return;
        if (kind == k_question)
            Tell(sender, other->second, k_status);
        Note(sender, other->second, status);
    }

    void Tell(const std::string& id, Friend& other, char kind)
    {
        other.knowsStatus = _socket->Send(id, StatusMessage(kind, _status)) == ChatSocket::Outcome::Sent;
    }

    void Note(const std::string& id, Friend& other, int status)
    {
        if (std::exchange(other.status, status) != status)
            _listener.OnStatusUpdate(id, status, std::nullopt);
    }

    void SendTexts()
    {
        std::set<std::string> full; // players whose queue is full: their texts wait, so that they arrive in order
        std::erase_if(_texts, [&](const auto& text) {
            const auto& [player, content] = text;
            if (full.contains(player))
                return false;
            const bool isFull = _socket->Send(player, content) == ChatSocket::Outcome::Full;
            if (isFull)
                full.insert(player);
            return !isFull;
        });
    }

    // Checks some friends in each call, in turn: a hundred system calls at once would cause a hitch.
    void LookAfterFriends()
    {
        for (std::size_t left = (_friends.size() + k_round - 1) / k_round; left > 0 && _socket && !_friends.empty();
             --left)
        {
            auto next = _friends.upper_bound(_lastSeen);
            if (next == _friends.end())
                next = _friends.begin();
            _lastSeen = next->first;
            LookAfter(_lastSeen, next->second);
        }
    }

    void LookAfter(const std::string& id, Friend& other)
    {
        if (!_socket->IsThere(id))
        {
            other.knowsStatus = false;
            return Note(id, other, k_offline);
        }
        if (other.status == k_offline)
            Tell(id, other, k_question);
        else if (!other.knowsStatus)
            Tell(id, other, k_status);
    }

    std::string _folder;
    std::shared_ptr<const PlayerTokens> _tokens;
    IChatListener& _listener;
    std::unique_ptr<ChatSocket> _socket; // null while there is no connection
    int _status = k_offline;
    bool _mustTellState = false;
    std::map<std::string, Friend> _friends;
    std::string _lastSeen;
    std::deque<std::pair<std::string, std::string>> _texts; // receiver and text
};

} // namespace

std::unique_ptr<IChatClient> LocalChat::CreateClient(IChatListener& listener)
{
    return std::make_unique<LocalChatClient>(_folder, _tokens, listener);
}

} // namespace ZUB
