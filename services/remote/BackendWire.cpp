#include "services/remote/BackendWire.h"

#include "services/remote/JsonFields.h"

namespace ZUB
{
// The JSON fields of each record, used for both reading and writing.

void Fields(auto& json, BackendError& error)
{
    json("code", error.code);
    json("message", error.message);
}

void Fields(auto&, Done&) {}

void Fields(auto& json, PlayerInfoParts& parts)
{
    json("titleData", parts.titleData);
    json("playerProfile", parts.playerProfile);
    json("virtualCurrency", parts.virtualCurrency);
    json("inventory", parts.inventory);
    json("readOnlyData", parts.readOnlyData);
    json("accountInfo", parts.accountInfo);
}

void Fields(auto& json, ItemInstance& item)
{
    json("itemClass", item.itemClass);
    json("itemId", item.itemId);
    json("itemInstanceId", item.itemInstanceId);
    json("remainingUses", item.remainingUses);
    json("customData", item.customData);
}

void Fields(auto& json, BundleContents& contents)
{
    json("virtualCurrencies", contents.virtualCurrencies);
    json("itemIds", contents.itemIds);
}

void Fields(auto& json, CatalogItem& item)
{
    json("itemClass", item.itemClass);
    json("itemId", item.itemId);
    json("displayName", item.displayName);
    json("customData", item.customData);
    json("bundle", item.bundle);
}

void Fields(auto& json, StoreItem& item)
{
    json("itemId", item.itemId);
    json("prices", item.prices);
    json("customData", item.customData);
}

void Fields(auto& json, PlayerProfile& profile)
{
    json("displayName", profile.displayName);
    json("avatarUrl", profile.avatarUrl);
    json("statistics", profile.statistics);
}

void Fields(auto& json, AccountInfo& account) { json("created", account.created); }

void Fields(auto& json, PlayerInfo& info)
{
    json("titleData", info.titleData);
    json("playerProfile", info.playerProfile);
    json("virtualCurrency", info.virtualCurrency);
    json("inventory", info.inventory);
    json("readOnlyData", info.readOnlyData);
    json("accountInfo", info.accountInfo);
}

void Fields(auto& json, Friend& other)
{
    json("playerId", other.playerId);
    json("displayName", other.displayName);
    json("profile", other.profile);
}

void Fields(auto& json, LeaderboardEntry& entry)
{
    json("position", entry.position);
    json("playerId", entry.playerId);
    json("displayName", entry.displayName);
    json("profile", entry.profile);
}

void Fields(auto& json, BackendEvent& event)
{
    json("namespace", event.eventNamespace);
    json("name", event.name);
    json("payload", event.payload);
}

void Fields(auto& json, BackendEntity& entity)
{
    json("id", entity.id);
    json("type", entity.type);
}

void Fields(auto& json, SignInAnswer& answer)
{
    json("playerId", answer.playerId);
    json("entity", answer.entity);
    json("ticket", answer.ticket);
    json("info", answer.info);
}

void Fields(auto& json, LoginWithAndroidDeviceIDRequest& request)
{
    json("androidDevice", request.androidDevice);
    json("os", request.os);
    json.Secret("androidDeviceId", request.androidDeviceId);
    json("createAccount", request.createAccount);
}

void Fields(auto& json, LoginWithIOSDeviceIDRequest& request)
{
    json("deviceModel", request.deviceModel);
    json("os", request.os);
    json.Secret("deviceId", request.deviceId);
    json("createAccount", request.createAccount);
}

void Fields(auto& json, LoginWithCustomIDRequest& request)
{
    json.Secret("customId", request.customId);
    json("createAccount", request.createAccount);
}

void Fields(auto& json, LoginWithFacebookRequest& request)
{
    json.Secret("accessToken", request.accessToken);
    json("info", request.info);
}

void Fields(auto& json, LoginWithGooglePlayGamesServicesRequest& request)
{
    json.Secret("serverAuthCode", request.serverAuthCode);
    json("info", request.info);
}

void Fields(auto& json, LoginWithGameCenterRequest& request)
{
    json.Secret("playerId", request.playerId);
    json.Secret("signature", request.signature);
    json.Secret("salt", request.salt);
    json("publicKeyUrl", request.publicKeyUrl);
    json("timestamp", request.timestamp);
    json("info", request.info);
}

void Fields(auto& json, LinkFacebookAccountRequest& request)
{
    json.Secret("accessToken", request.accessToken);
    json("forceLink", request.forceLink);
}

void Fields(auto& json, LinkGooglePlayGamesServicesAccountRequest& request)
{
    json.Secret("serverAuthCode", request.serverAuthCode);
    json("forceLink", request.forceLink);
}

void Fields(auto& json, LinkGameCenterAccountRequest& request)
{
    json.Secret("gameCenterId", request.gameCenterId);
    json.Secret("signature", request.signature);
    json.Secret("salt", request.salt);
    json("publicKeyUrl", request.publicKeyUrl);
    json("timestamp", request.timestamp);
    json("forceLink", request.forceLink);
}

void Fields(auto& json, GetPlayerInfoRequest& request) { json("parts", request.parts); }
void Fields(auto&, GetCatalogItemsRequest&) {}
void Fields(auto& json, GetStoreItemsRequest& request) { json("storeId", request.storeId); }
void Fields(auto&, GetUserInventoryRequest&) {}

void Fields(auto& json, UserInventory& inventory)
{
    json("items", inventory.items);
    json("virtualCurrency", inventory.virtualCurrency);
}

void Fields(auto& json, ExecuteFunctionRequest& request)
{
    json("functionName", request.functionName);
    json("parameter", request.parameter);
}
void Fields(auto& json, ExecuteFunctionRequest::Answer& answer) { json("result", answer.result); }

void Fields(auto& json, UpdateDisplayNameRequest& request) { json("displayName", request.displayName); }
void Fields(auto& json, UpdateAvatarUrlRequest& request) { json("imageUrl", request.imageUrl); }

void Fields(auto& json, PurchaseItemRequest& request)
{
    json("storeId", request.storeId);
    json("itemId", request.itemId);
    json("virtualCurrency", request.virtualCurrency);
    json("price", request.price);
    json("idempotencyKey", request.idempotencyKey);
}

void Fields(auto& json, ValidateGooglePlayPurchaseRequest& request)
{
    json("currencyCode", request.currencyCode);
    json("purchasePrice", request.purchasePrice);
    json("receiptJson", request.receiptJson);
    json("signature", request.signature);
}

void Fields(auto& json, AddFriendRequest& request) { json("friendId", request.friendId); }
void Fields(auto& json, AddFriendRequest::Answer& answer) { json("created", answer.created); }
void Fields(auto& json, RemoveFriendRequest& request) { json("friendId", request.friendId); }
void Fields(auto&, GetFriendsRequest&) {}

void Fields(auto& json, GetLeaderboardRequest& request)
{
    json("statistic", request.statistic);
    json("startPosition", request.startPosition);
    json("maxResults", request.maxResults);
}

void Fields(auto& json, GetLeaderboardAroundPlayerRequest& request)
{
    json("statistic", request.statistic);
    json("maxResults", request.maxResults);
}

void Fields(auto& json, GetChatTokenRequest& request) { json("chatAppId", request.chatAppId); }
void Fields(auto& json, GetChatTokenRequest::Answer& answer) { json("token", answer.token); }
void Fields(auto& json, WriteEventsRequest& request) { json("events", request.events); }
void Fields(auto& json, InitiateFileUploadRequest& request) { json("fileName", request.fileName); }
void Fields(auto& json, InitiateFileUploadRequest::Answer& answer) { json("uploadUrl", answer.uploadUrl); }

void Fields(auto& json, UploadFileRequest& request)
{
    json("uploadUrl", request.uploadUrl);
    json("content", request.content);
}

void Fields(auto& json, FinalizeFileUploadRequest& request) { json("fileName", request.fileName); }

namespace
{

template <typename Request>
constexpr Platform::Subtype<BackendRequest> Named(std::string_view name)
{
    return {name, Platform::Class<Request>()};
}

// In the order of the types in the variant BackendRequest.
constexpr Platform::Subtype<BackendRequest> k_requests[] = {
    Named<LoginWithAndroidDeviceIDRequest>("LoginWithAndroidDeviceID"),
    Named<LoginWithIOSDeviceIDRequest>("LoginWithIOSDeviceID"),
    Named<LoginWithCustomIDRequest>("LoginWithCustomID"),
    Named<LoginWithFacebookRequest>("LoginWithFacebook"),
    Named<LoginWithGooglePlayGamesServicesRequest>("LoginWithGooglePlayGamesServices"),
    Named<LoginWithGameCenterRequest>("LoginWithGameCenter"),
    Named<LinkFacebookAccountRequest>("LinkFacebookAccount"),
    Named<LinkGooglePlayGamesServicesAccountRequest>("LinkGooglePlayGamesServicesAccount"),
    Named<LinkGameCenterAccountRequest>("LinkGameCenterAccount"),
    Named<GetPlayerInfoRequest>("GetPlayerInfo"),
    Named<GetCatalogItemsRequest>("GetCatalogItems"),
    Named<GetStoreItemsRequest>("GetStoreItems"),
    Named<GetUserInventoryRequest>("GetUserInventory"),
    Named<ExecuteFunctionRequest>("ExecuteFunction"),
    Named<UpdateDisplayNameRequest>("UpdateDisplayName"),
    Named<UpdateAvatarUrlRequest>("UpdateAvatarUrl"),
    Named<PurchaseItemRequest>("PurchaseItem"),
    Named<ValidateGooglePlayPurchaseRequest>("ValidateGooglePlayPurchase"),
    Named<AddFriendRequest>("AddFriend"),
    Named<RemoveFriendRequest>("RemoveFriend"),
    Named<GetFriendsRequest>("GetFriends"),
    Named<GetLeaderboardRequest>("GetLeaderboard"),
    Named<GetLeaderboardAroundPlayerRequest>("GetLeaderboardAroundPlayer"),
    Named<GetChatTokenRequest>("GetChatToken"),
    Named<WriteEventsRequest>("WriteEvents"),
    Named<InitiateFileUploadRequest>("InitiateFileUpload"),
    Named<UploadFileRequest>("UploadFile"),
    Named<FinalizeFileUploadRequest>("FinalizeFileUpload"),
};
static_assert(std::size(k_requests) == std::variant_size_v<BackendRequest>);

} // namespace

std::string WriteRequest(BackendRequest request, const SecretExchange& exchange)
{
    JsonFieldWriter json(&exchange);
    json("class", k_requests[request.index()].name);
    std::visit([&](auto& typed) { Fields(json, typed); }, request);
    return json.Text();
}

BackendRequest ReadRequest(std::string_view text)
{
    return Platform::ReadJson<BackendRequest>(text, "request", k_requests);
}

std::string WriteReply(BackendReply reply)
{
    JsonFieldWriter json;
    const char* name = std::holds_alternative<BackendError>(reply) ? "error" : "answer";
    std::visit([&](auto& typed) { json(name, typed); }, reply);
    return json.Text();
}

BackendReply ReadReply(const BackendRequest& request, std::string_view text)
{
    const auto read = [&](Platform::JsonReader& json, BackendReply& reply) {
        if (json.Has("error"))
            return json.Required("error", reply.emplace<BackendError>());
        std::visit(
            [&]<typename Request>(const Request&) {
                json.Required("answer", reply.emplace<typename Request::Answer>());
            },
            request);
    };
    return Platform::ReadJson<BackendReply>(text, "reply", read);
}

} // namespace ZUB
