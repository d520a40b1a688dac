#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

// Presence and private messages between players. Players are named by the ids that the backend gives them.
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
    // The sender is who is connected, not who the message says.
    virtual void OnPrivateMessage(const std::string& senderId, const std::string& text) = 0;
    // Of those who were added as friends. 0 is offline.
    virtual void OnStatusUpdate(const std::string& playerId, int status, const std::optional<std::string>& message) = 0;

protected:
    ~IChatListener() = default;
};

struct ChatSignIn
{
    std::string playerId;
    std::string token; // from the backend; it alone lets the player in
    int status = 0;
};

// One player's connection. It ends with the object.
class IChatClient
{
public:
    virtual ~IChatClient() = default;

    virtual ChatState State() const = 0;
    virtual void Connect(const ChatSignIn& signIn) = 0;
    virtual void Disconnect() = 0;

    // Call it several times a second. Everything that the listener hears, it hears in here.
    virtual void Service() = 0;

    // All of these do nothing while there is no connection.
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
