#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>

namespace ZUB
{

// Where two friends meet for a battle.
struct FriendlyServerAddress
{
    std::string ip;
    int port = 0;

    friend bool operator==(const FriendlyServerAddress&, const FriendlyServerAddress&) = default;
};

// What friends tell each other: one of FriendChallengeMessageIds, or where to meet.
using FriendMessage = std::variant<std::string, FriendlyServerAddress>;

bool Says(const FriendMessage& message, std::string_view id);

// As it goes through the chat.
std::string ToText(const FriendMessage& message);
// Nothing for what can't be read.
std::optional<FriendMessage> ReadFriendMessage(const std::string& text);

} // namespace ZUB
