#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace ZUB
{

// One player's end of the chat: a socket in a folder, with the player's id as its name. Never waits.
class ChatSocket
{
public:
    // Takes the place of an older one with the same name. Throws a std::system_error.
    ChatSocket(const std::string& folder, std::string name);
    ~ChatSocket();
    ChatSocket(const ChatSocket&) = delete;
    ChatSocket& operator=(const ChatSocket&) = delete;

    struct Datagram
    {
        std::string sender;
        std::string content;
    };
    // Nothing when nothing has arrived.
    std::optional<Datagram> Receive();

    enum class Outcome
    {
        Sent,
        Full,   // the same may work a moment later
        Nobody, // there is no game with this name
    };
    Outcome Send(const std::string& name, const std::string& content);

    // Whether a game has the name's socket open. Doesn't wake it.
    bool IsThere(const std::string& name) const;

    // Longer content isn't sent.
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
    std::uint64_t _file = 0; // its number in the file system
};

} // namespace ZUB
