#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>

namespace ZUB
{

// The game server for a battle between two friends.
struct FriendlyServerAddress
{
    std::string ip;
    int port = 0;

    friend bool operator==(const FriendlyServerAddress&, const FriendlyServerAddress&) = default;
};

// A private message between friends: one of FriendChallengeMessageIds, or the game server's address.
using FriendMessage = std::variant<std::string, FriendlyServerAddress>;

bool Says(const FriendMessage& message, std::string_view id);

// The JSON text in which the chat transmits the message.
std::string ToText(const FriendMessage& message);
// nullopt if the text is malformed.
std::optional<FriendMessage> ReadFriendMessage(const std::string& text);

} // namespace ZUB
