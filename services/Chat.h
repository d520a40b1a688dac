#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

// Presence and private messages between players, who are identified by their backend ids.
namespace ZUB
{

enum class ChatState
{
    Disconnected,
    Connecting,
    Connected,
};

class IChatListener
{
public:
    virtual void OnChatStateChanged(ChatState state) = 0;
    // The sender comes from the connection, not from the message, so it can't be forged.
    virtual void OnPrivateMessage(const std::string& senderId, const std::string& text) = 0;
    // Called only for players who were added as friends. The status 0 means offline.
    virtual void OnStatusUpdate(const std::string& playerId, int status, const std::optional<std::string>& message) = 0;

protected:
    ~IChatListener() = default;
};

struct ChatSignIn
{
    std::string playerId;
    std::string token; // from the backend; authenticates the player
    int status = 0;
};

// One player's connection. The destructor closes it.
class IChatClient
{
public:
    virtual ~IChatClient() = default;

    virtual ChatState State() const = 0;
    virtual void Connect(const ChatSignIn& signIn) = 0;
    virtual void Disconnect() = 0;

    // Sends and receives messages. Call this several times a second; it is the only function that calls the listener.
    virtual void Service() = 0;

    // The following functions do nothing while disconnected.
    virtual void AddFriends(const std::vector<std::string>& playerIds) = 0;
    virtual void RemoveFriends(const std::vector<std::string>& playerIds) = 0;
    virtual void SetStatus(int status) = 0;
    virtual void SendPrivateMessage(const std::string& playerId, const std::string& text) = 0;
};

class IChatService
{
public:
    virtual ~IChatService() = default;
    // The listener must outlive the client.
    virtual std::unique_ptr<IChatClient> CreateClient(IChatListener& listener) = 0;
};

} // namespace ZUB
