#pragma once

#include "services/Backend.h"
#include "services/local/Accounts.h"
#include "services/local/PlayerRecord.h"

namespace ZUB
{

struct BackendContent;
class PlayerTokens;
class Database;
class ServerFunctions;
class ShopKey;

// The requested parts of a player's data.
PlayerInfo DescribePlayer(
    const BackendContent& content, Database& database, const PlayerRecord& player, const PlayerInfoParts& parts);

// Handles the requests of signed-in players. Changes the player's record, which the caller saves. A refusal throws a
// BackendException.
struct PlayerRequests
{
    const BackendContent& content;
    Database& database;
    ServerFunctions& functions;
    PlayerRecord& player;
    std::int64_t now;
    const ShopKey* shopKey; // null while nothing can be bought for real money
    PlayerTokens& tokens;

    template <typename LinkRequest>
        requires requires(LinkRequest request) { request.forceLink; }
    BackendReply operator()(const LinkRequest& request)
    {
        Link(database, player.id, IdentityOf(request), request.forceLink);
        return Done();
    }
    BackendReply operator()(const GetPlayerInfoRequest& request);
    BackendReply operator()(const GetCatalogItemsRequest& request);
    BackendReply operator()(const GetStoreItemsRequest& request);
    BackendReply operator()(const GetUserInventoryRequest& request);
    BackendReply operator()(const ExecuteFunctionRequest& request);
    BackendReply operator()(const UpdateDisplayNameRequest& request);
    BackendReply operator()(const UpdateAvatarUrlRequest& request);
    BackendReply operator()(const PurchaseItemRequest& request);
    BackendReply operator()(const ValidateGooglePlayPurchaseRequest& request);
    BackendReply operator()(const AddFriendRequest& request);
    BackendReply operator()(const RemoveFriendRequest& request);
    BackendReply operator()(const GetFriendsRequest& request);
    BackendReply operator()(const GetLeaderboardRequest& request);
    BackendReply operator()(const GetLeaderboardAroundPlayerRequest& request);
    BackendReply operator()(const GetChatTokenRequest& request);
    BackendReply operator()(const WriteEventsRequest& request);
    BackendReply operator()(const InitiateFileUploadRequest& request);
    BackendReply operator()(const UploadFileRequest& request);
    BackendReply operator()(const FinalizeFileUploadRequest& request);
};

} // namespace ZUB
