#pragma once

#include <string>

// clang-format off
namespace ZUB
{

struct AddFriendMessage { std::string FriendId; };
struct RemoveFriendMessage { std::string FriendId; };
struct CopyToClipboardMessage { std::string PlayFabId; }; // the player's own id
struct NextFriendsListSortingMessage {};
struct PreviousFriendsListSortingMessage {};

struct ChallengeFriendMessage { std::string FriendId; };
struct AcceptChallengeMessage { std::string FriendId; };

} // namespace ZUB
