#include "services/local/PlayerRequests.h"

#include "platform/base/JsonReader.h"
#include "services/local/BackendContent.h"
#include "services/local/Database.h"
#include "services/local/Grants.h"
#include "services/local/PlayerTokens.h"
#include "services/local/ServerFunctions.h"
#include "services/local/ShopKey.h"
#include "services/local/Texts.h"
#include "services/PlayerName.h"
#include "services/Purchasing.h"

namespace ZUB
{

struct Receipt
{
    std::string orderId;
    std::string productId;
    std::uint32_t price = 0; // in hundredths of the currency's unit
    std::string currency;
};

void Read(Platform::JsonReader& json, Receipt& receipt)
{
    json.Required("orderId", receipt.orderId);
    json.Required("productId", receipt.productId);
    json.Required("price", receipt.price);
    json.Required("currency", receipt.currency);
}

namespace
{

const std::string k_uploads = "upload:";
constexpr std::size_t k_largestFile = 1'000'000; // bytes
constexpr std::int64_t k_maxFiles = 5;           // replays that a player can upload
// The maximum number of friends that a player can add, and of listed players who have added this player.
constexpr std::int64_t k_maxFriends = 200;

[[noreturn]] void Fail(BackendErrorCode code, const std::string& text) { throw BackendException({code, text}); }

std::map<std::string, std::string> ReadOnlyData(const PlayerRecord& player)
{
    std::map<std::string, std::string> data{
        {"XP", std::to_string(player.xp)},       {"Trophies", std::to_string(player.trophies)},
        {"Win", std::to_string(player.wins)},    {"Draw", std::to_string(player.draws)},
        {"Lose", std::to_string(player.losses)}, {"DailyTrainingProgress", std::to_string(player.battleTokens)}};
    const auto add = [&](const char* key, const std::optional<std::string>& value) {
        if (value)
            data[key] = *value;
    };
    const auto addDate = [&](const char* key, const std::optional<std::int64_t>& time) {
        if (time)
            data[key] = DateText(*time);
    };
    if (player.isDebug)
        data["IsDebug"] = "true";
    if (player.lastAd)
        data["AdsWatchedInSamePeriod"] = std::to_string(player.adsWatched);
    if (player.campaignClaimed)
        data["Campaigns"] = R"({"Discord":{"Claimed":")" + DateText(*player.campaignClaimed) + R"("}})";
    addDate("LastWatchedAdTime", player.lastAd);
    addDate("DailyTrainingFullRechargeTime", player.battleTrackFull);
    addDate("LastDailyGiftClaimTime", player.lastGift);
    add("Tutorial0Step", player.tutorialStep);
    add("BattlerViewData", player.viewData);
    add("BattlerLoadoutData", player.loadoutData);
    return data;
}

CurrencyBalances Balances(const PlayerRecord& player)
{
    return {{"SC", player.coins}, {"HC", player.drops}, {"SO", player.offers}};
}

PlayerProfile Profile(const PlayerRecord& player)
{
    return {player.displayName, player.avatarUrl, {{"Trophies", player.trophies}, {"XP", player.xp}}};
}

void GiveBundle(PlayerRecord& player, const BackendContent& content, const std::string& itemId)
{
    const auto* item = content.FindItem(itemId);
    if (!item || !item->bundle)
        Fail(BackendErrorCode::InvalidRequest, "Nothing can be bought as " + itemId);
    for (const auto& [currency, amount] : item->bundle->virtualCurrencies)
        ChangeBalance(player, currency, amount);
}

const std::vector<StoreItem>& FindStore(const BackendContent& content, const std::string& storeId)
{
    const auto store = content.stores.find(storeId);
    if (store == content.stores.end())
        Fail(BackendErrorCode::InvalidRequest, "There is no store " + storeId);
    return store->second;
}

bool HasAdded(Database& database, std::int64_t player, std::int64_t other)
{
    return database.Query("SELECT 1 FROM friends WHERE player = ? AND friend = ?", player, other).Next();
}

std::vector<LeaderboardEntry>
Ranking(Database& database, const std::string& statistic, std::int32_t start, std::int32_t count)
{
    if (statistic != "Trophies")
        Fail(BackendErrorCode::InvalidRequest, "There is no ranking by " + statistic);
    std::vector<LeaderboardEntry> entries;
    auto rows = database.Query(
        "SELECT id FROM players ORDER BY trophies DESC, id LIMIT ? OFFSET ?", std::clamp(count, 0, 100), start);
    while (rows.Next())
    {
        const auto player = LoadPlayer(database, rows.Number(0));
        entries.push_back({start++, player.playerId, player.displayName, Profile(player)});
    }
    return entries;
}

} // namespace

PlayerInfo DescribePlayer(
    const BackendContent& content, Database& database, const PlayerRecord& player, const PlayerInfoParts& parts)
{
    PlayerInfo info;
    if (parts.titleData)
        info.titleData = content.titleData;
    if (parts.playerProfile)
        info.playerProfile = Profile(player);
    if (parts.virtualCurrency)
        info.virtualCurrency = Balances(player);
    if (parts.inventory)
        info.inventory = Inventory(database, player.id).Items();
    if (parts.readOnlyData)
        info.readOnlyData = ReadOnlyData(player);
    if (parts.accountInfo)
        info.accountInfo = {std::chrono::sys_seconds(std::chrono::seconds(player.created))};
    return info;
}

BackendReply PlayerRequests::operator()(const GetPlayerInfoRequest& request)
{
    return std::optional(DescribePlayer(content, database, player, request.parts));
}

BackendReply PlayerRequests::operator()(const GetCatalogItemsRequest&) { return content.catalog; }

BackendReply PlayerRequests::operator()(const GetStoreItemsRequest& request)
{
    return FindStore(content, request.storeId);
}

BackendReply PlayerRequests::operator()(const GetUserInventoryRequest&)
{
    return UserInventory{Inventory(database, player.id).Items(), Balances(player)};
}

BackendReply PlayerRequests::operator()(const ExecuteFunctionRequest& request)
{
    return functions.Call(player, request, now);
}

BackendReply PlayerRequests::operator()(const UpdateDisplayNameRequest& request)
{
    if (!IsPlayerName(request.displayName)) // the client checks names too, but can't be trusted
        Fail(BackendErrorCode::InvalidRequest, "That is no name");
    player.displayName = request.displayName;
    return Done();
}

BackendReply PlayerRequests::operator()(const UpdateAvatarUrlRequest& request)
{
    player.avatarUrl = Bounded(request.imageUrl);
    return Done();
}

BackendReply PlayerRequests::operator()(const PurchaseItemRequest& request)
{
    const auto& store = FindStore(content, request.storeId);
    const auto item = std::ranges::find(store, request.itemId, &StoreItem::itemId);
    if (item == store.end())
        Fail(BackendErrorCode::InvalidRequest, "The store doesn't have the item");
    const auto price = item->prices.find(request.virtualCurrency);
    if (price == item->prices.end() || std::cmp_not_equal(price->second, request.price))
        Fail(BackendErrorCode::Refused, "The item has another price");

    functions.Once(player.id, request.idempotencyKey, "PurchaseItem", [&] {
        ChangeBalance(player, request.virtualCurrency, -std::int64_t{price->second});
        GiveBundle(player, content, request.itemId);
        return std::string();
    });
    return Done();
}

// Accepts a receipt only if the shop has signed it, with the product's price, and only once.
BackendReply PlayerRequests::operator()(const ValidateGooglePlayPurchaseRequest& request)
{
    if (!shopKey || !shopKey->IsValid(request.receiptJson, request.signature))
        Fail(BackendErrorCode::Refused, "The receipt isn't the shop's");
    const auto receipt = Platform::ReadJson<Receipt>(request.receiptJson, "receipt");
    const auto price = content.prices.products.find(receipt.productId);
    if (price == content.prices.products.end() || receipt.price != ToHundredths(price->second) ||
        receipt.price != request.purchasePrice || receipt.currency != content.prices.currency ||
        receipt.currency != request.currencyCode)
        Fail(BackendErrorCode::Refused, "The product has another price");
    if (database.Run("INSERT OR IGNORE INTO receipts (orderId, player) VALUES (?, ?)", receipt.orderId, player.id) == 0)
        Fail(BackendErrorCode::ReceiptAlreadyUsed, "The receipt has been used already");
    GiveBundle(player, content, receipt.productId);
    return Done();
}

BackendReply PlayerRequests::operator()(const AddFriendRequest& request)
{
    const auto other = FindByPlayerId(database, request.friendId);
    if (!other || other == player.id)
        Fail(BackendErrorCode::PlayerNotFound, "There is no other player with this id");
    if (HasAdded(database, player.id, *other))
        Fail(BackendErrorCode::AlreadyFriends, "The players are friends already");
    auto added = database.Query("SELECT COUNT(*) FROM friends WHERE player = ?", player.id);
    added.Next();
    // Reports PlayerNotFound, because the client would stop saving after any other error.
    if (added.Number(0) >= k_maxFriends)
        Fail(BackendErrorCode::PlayerNotFound, "There is no room for another friend");
    database.Run("INSERT INTO friends (player, friend) VALUES (?, ?)", player.id, *other);
    return AddFriendRequest::Answer{true};
}

BackendReply PlayerRequests::operator()(const RemoveFriendRequest& request)
{
    const auto other = FindByPlayerId(database, request.friendId);
    // Ends the friendship for both, whoever added the other.
    if (!other || database.Run(
                      "DELETE FROM friends WHERE (player = ?1 AND friend = ?2) OR (player = ?2 AND friend = ?1)",
                      player.id, *other) == 0)
        Fail(BackendErrorCode::NotFriends, "The players aren't friends");
    return Done();
}

// Also lists players who added this one. If there are too many, the oldest accounts are listed, so that nobody can
// crowd out friends with new accounts.
BackendReply PlayerRequests::operator()(const GetFriendsRequest&)
{
    std::vector<Friend> friends;
    auto rows = database.Query(
        "SELECT friend FROM friends WHERE player = ?1 UNION "
        "SELECT * FROM (SELECT player FROM friends WHERE friend = ?1 ORDER BY player LIMIT ?2)",
        player.id, k_maxFriends);
    while (rows.Next())
    {
        const auto other = LoadPlayer(database, rows.Number(0));
        friends.push_back({other.playerId, other.displayName, Profile(other)});
    }
    return friends;
}

BackendReply PlayerRequests::operator()(const GetLeaderboardRequest& request)
{
    return Ranking(database, request.statistic, std::max(request.startPosition, 0), request.maxResults);
}

BackendReply PlayerRequests::operator()(const GetLeaderboardAroundPlayerRequest& request)
{
    auto better = database.Query(
        "SELECT COUNT(*) FROM players WHERE trophies > ?1 OR (trophies = ?1 AND id < ?2)", player.trophies, player.id);
    better.Next();
    const auto position = static_cast<std::int32_t>(better.Number(0));
    return Ranking(database, request.statistic, std::max(position - request.maxResults / 2, 0), request.maxResults);
}

BackendReply PlayerRequests::operator()(const GetChatTokenRequest&)
{
    // Token numbers are timestamps, so that a restored backup doesn't make an old token valid.
    constexpr std::int64_t k_microseconds = 1'000'000;
    player.chatToken = std::max(now * k_microseconds, player.chatToken + 1);
    return GetChatTokenRequest::Answer{tokens.CreateChatToken(player.playerId, player.chatToken)};
}

// Analytics events are discarded.
BackendReply PlayerRequests::operator()(const WriteEventsRequest&) { return Done(); }

BackendReply PlayerRequests::operator()(const InitiateFileUploadRequest& request)
{
    return InitiateFileUploadRequest::Answer{k_uploads + Bounded(request.fileName)};
}

// The file is stored under its upload URL until the upload is finished, or another one begins.
BackendReply PlayerRequests::operator()(const UploadFileRequest& request)
{
    if (!request.uploadUrl.starts_with(k_uploads) || request.content.size() > k_largestFile)
        Fail(BackendErrorCode::InvalidRequest, "The file can't be uploaded");
    database.Run("DELETE FROM files WHERE player = ? AND name GLOB ?", player.id, k_uploads + "*");
    database.Run(
        "INSERT OR REPLACE INTO files (player, name, content) VALUES (?, ?, ?)", player.id, Bounded(request.uploadUrl),
        request.content);
    return Done();
}

BackendReply PlayerRequests::operator()(const FinalizeFileUploadRequest& request)
{
    auto others = database.Query(
        "SELECT COUNT(*) FROM files WHERE player = ? AND name <> ? AND name NOT GLOB ?", player.id, request.fileName,
        k_uploads + "*");
    others.Next();
    if (others.Number(0) >= k_maxFiles)
        Fail(BackendErrorCode::Refused, "The player has too many files");
    const auto uploaded = database.Run(
        "UPDATE OR REPLACE files SET name = ?1 WHERE player = ?2 AND name = ?3", request.fileName, player.id,
        k_uploads + request.fileName);
    if (uploaded == 0)
        Fail(BackendErrorCode::InvalidRequest, "No such file has been uploaded");
    return Done();
}

} // namespace ZUB
