#pragma once

#include <optional>
#include <string>

namespace ZUB
{

struct FriendInfo
{
    std::string DisplayName;
    std::string ReadyPlayerMeUrl; // the address of the avatar's model
    int Trophies = 0;
    int XP = 0;

    friend bool operator==(const FriendInfo&, const FriendInfo&) = default;
};

struct FriendStatus
{
    int Status = 0; // 0 offline, 2 online, 7 challenges the player, others as the chat service has them
    std::optional<std::string> Message;

    friend bool operator==(const FriendStatus&, const FriendStatus&) = default;
};

} // namespace ZUB
