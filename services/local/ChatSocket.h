#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace ZUB
{

// One player's end of the chat: a non-blocking Unix domain socket in a folder, named after the player's id.
class ChatSocket
{
public:
    // Replaces an older socket with the same name. Throws a std::runtime_error.
    ChatSocket(const std::string& folder, std::string name);
    ~ChatSocket();
    ChatSocket(const ChatSocket&) = delete;
    ChatSocket& operator=(const ChatSocket&) = delete;

    struct Datagram
    {
        std::string sender;
        std::string content;
    };
    // The next message; nothing if none has arrived.
    std::optional<Datagram> Receive();

    enum class Outcome
    {
        Sent,
        Full,   // the receiver's queue is full: retry later
        Nobody, // no client has a socket with this name
    };
    Outcome Send(const std::string& name, const std::string& content);

    // Whether a client with this name is running. Sends nothing.
    bool IsThere(const std::string& name) const;

    // In bytes. Receive cuts off longer content.
    static constexpr std::size_t k_longestContent = 4096;

private:
    class Descriptor
    {
    public:
        explicit Descriptor(int number);
        ~Descriptor();
        Descriptor(const Descriptor&) = delete;
        Descriptor& operator=(const Descriptor&) = delete;
        operator int() const { return _number; }

    private:
        int _number;
    };

    bool IsOwnFile() const;

    std::string _name;
    Descriptor _folder;
    Descriptor _socket;
    Descriptor _probe;
    std::uint64_t _file = 0; // inode of the socket's file
};

} // namespace ZUB
