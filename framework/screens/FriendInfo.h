#pragma once

#include <optional>
#include <string>

namespace ZUB
{

struct FriendInfo
{
    std::string displayName;
    std::string readyPlayerMeUrl; // the address of the avatar's model
    int trophies = 0;
    int xp = 0;

    friend bool operator==(const FriendInfo&, const FriendInfo&) = default;
};

struct FriendStatus
{
    int status = 0; // 0 offline, 2 online, 7 challenging the player; others as defined by the chat service
    std::optional<std::string> message;

    friend bool operator==(const FriendStatus&, const FriendStatus&) = default;
};

} // namespace ZUB
