#pragma once

#include <string>

// clang-format off
namespace ZUB
{

struct AddFriendMessage { std::string friendId; };
struct RemoveFriendMessage { std::string friendId; };
struct CopyToClipboardMessage { std::string playFabId; }; // the player's own id
struct NextFriendsListSortingMessage {};
struct PreviousFriendsListSortingMessage {};

struct ChallengeFriendMessage { std::string friendId; };
struct AcceptChallengeMessage { std::string friendId; };

} // namespace ZUB
