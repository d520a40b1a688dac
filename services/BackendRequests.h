#pragma once

#include "services/BackendRecords.h"

#include <variant>

// Everything that the game asks of its backend. A request names the type of its Answer, and is about the player who is
// signed in unless it says otherwise.
namespace ZUB
{

// The answer to requests that return nothing.
struct Done
{};

// Signing in. A device id creates an account if it is new; other identities must be linked to an account first.

// The player's identity within the backend's other services.
struct BackendEntity
{
    std::string id;
    std::string type;
};

struct SignInAnswer
{
    std::string playerId;
    BackendEntity entity;
    std::string ticket; // proves the sign-in to the backend: a secret
    std::optional<PlayerInfo> info;
};

struct LoginWithAndroidDeviceIDRequest
{
    using Answer = SignInAnswer;
    std::string androidDevice; // the device's model
    std::string os;
    std::string androidDeviceId;
    bool createAccount = true;
};

struct LoginWithIOSDeviceIDRequest
{
    using Answer = SignInAnswer;
    std::string deviceModel;
    std::string os;
    std::string deviceId;
    bool createAccount = true;
};

struct LoginWithCustomIDRequest
{
    using Answer = SignInAnswer;
    std::string customId;
    bool createAccount = true;
};

struct LoginWithFacebookRequest
{
    using Answer = SignInAnswer;
    std::string accessToken;
    PlayerInfoParts info;
};

struct LoginWithGooglePlayGamesServicesRequest
{
    using Answer = SignInAnswer;
    std::string serverAuthCode;
    PlayerInfoParts info;
};

struct LoginWithGameCenterRequest
{
    using Answer = SignInAnswer;
    std::string playerId;
    std::string signature;
    std::string salt;
    std::string publicKeyUrl;
    std::string timestamp;
    PlayerInfoParts info;
};

// Links another identity to the player's account. If it is linked to a different account, the request is refused with
// LinkedAccountAlreadyClaimed, unless forceLink is set: then the identity is moved.

struct LinkFacebookAccountRequest
{
    using Answer = Done;
    std::string accessToken;
    bool forceLink = false;
};

struct LinkGooglePlayGamesServicesAccountRequest
{
    using Answer = Done;
    std::string serverAuthCode;
    bool forceLink = false;
};

struct LinkGameCenterAccountRequest
{
    using Answer = Done;
    std::string gameCenterId;
    std::string signature;
    std::string salt;
    std::string publicKeyUrl;
    std::string timestamp;
    bool forceLink = false;
};

// Loading data

struct GetPlayerInfoRequest
{
    using Answer = std::optional<PlayerInfo>;
    PlayerInfoParts parts;
};

struct GetCatalogItemsRequest
{
    using Answer = std::vector<CatalogItem>;
};

struct GetStoreItemsRequest
{
    using Answer = std::vector<StoreItem>;
    std::string storeId;
};

struct UserInventory
{
    std::vector<ItemInstance> items;
    CurrencyBalances virtualCurrency;
};

struct GetUserInventoryRequest
{
    using Answer = UserInventory;
};

// Changing the player's data

// Calls one of the game's own functions on the backend by name.
struct ExecuteFunctionRequest
{
    struct Answer
    {
        std::string result; // JSON; empty when the function returns nothing
    };
    std::string functionName;
    std::string parameter; // a JSON object
};

struct UpdateDisplayNameRequest
{
    using Answer = Done;
    std::string displayName;
};

struct UpdateAvatarUrlRequest
{
    using Answer = Done;
    std::string imageUrl;
};

struct PurchaseItemRequest
{
    using Answer = Done;
    std::string storeId;
    std::string itemId;
    std::string virtualCurrency;
    std::int32_t price = 0;     // refused if the store's price differs
    std::string idempotencyKey; // requests with the same key are charged only once
};

struct ValidateGooglePlayPurchaseRequest
{
    using Answer = Done;
    std::string currencyCode;        // ISO 4217
    std::uint32_t purchasePrice = 0; // in hundredths, such as cents
    std::string receiptJson;
    std::string signature;
};

// Other players

struct AddFriendRequest
{
    struct Answer
    {
        bool created = false;
    };
    std::string friendId;
};

struct RemoveFriendRequest
{
    using Answer = Done;
    std::string friendId;
};

// Includes friends from the social network.
struct GetFriendsRequest
{
    using Answer = std::vector<Friend>;
};

struct GetLeaderboardRequest
{
    using Answer = std::vector<LeaderboardEntry>;
    std::string statistic;
    std::int32_t startPosition = 0;
    std::int32_t maxResults = 20;
};

struct GetLeaderboardAroundPlayerRequest
{
    using Answer = std::vector<LeaderboardEntry>;
    std::string statistic;
    std::int32_t maxResults = 1;
};

// Lets the player into the chat service.
struct GetChatTokenRequest
{
    struct Answer
    {
        std::string token;
    };
    std::string chatAppId;
};

// Events and files

struct WriteEventsRequest
{
    using Answer = Done;
    std::vector<BackendEvent> events;
};

// A file is stored in three steps: announce it, send its bytes to the address in the answer, finish.
struct InitiateFileUploadRequest
{
    struct Answer
    {
        std::string uploadUrl;
    };
    std::string fileName;
};

struct UploadFileRequest
{
    using Answer = Done;
    std::string uploadUrl;
    std::string content;
};

struct FinalizeFileUploadRequest
{
    using Answer = Done;
    std::string fileName;
};

using BackendRequest = std::variant<
    LoginWithAndroidDeviceIDRequest, LoginWithIOSDeviceIDRequest, LoginWithCustomIDRequest, LoginWithFacebookRequest,
    LoginWithGooglePlayGamesServicesRequest, LoginWithGameCenterRequest, LinkFacebookAccountRequest,
    LinkGooglePlayGamesServicesAccountRequest, LinkGameCenterAccountRequest, GetPlayerInfoRequest,
    GetCatalogItemsRequest, GetStoreItemsRequest, GetUserInventoryRequest, ExecuteFunctionRequest,
    UpdateDisplayNameRequest, UpdateAvatarUrlRequest, PurchaseItemRequest, ValidateGooglePlayPurchaseRequest,
    AddFriendRequest, RemoveFriendRequest, GetFriendsRequest, GetLeaderboardRequest, GetLeaderboardAroundPlayerRequest,
    GetChatTokenRequest, WriteEventsRequest, InitiateFileUploadRequest, UploadFileRequest, FinalizeFileUploadRequest>;

} // namespace ZUB
