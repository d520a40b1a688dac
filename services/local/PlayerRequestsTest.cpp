#include "services/local/TestEconomy.h"
#include "services/local/TestPlayer.h"

#include <gtest/gtest.h>

using namespace ZUB;
using Json = TestPlayer::Json;

namespace
{

class PlayerRequestsTest : public testing::Test
{
protected:
    int ErrorCode(auto request)
    {
        return ada.ErrorCode([&] { ada.Ask(std::move(request)); });
    }
    static int Code(BackendErrorCode code) { return static_cast<int>(code); }

    std::string Id(TestPlayer& player, const std::string& deviceId)
    {
        return player.Ask(LoginWithCustomIDRequest{deviceId}).playerId;
    }

    static constexpr std::size_t k_rivals = 40;
    LocalServer server{":memory:", k_testEconomy};
    TestPlayer ada{server, "Ada's phone"};
    TestPlayer ben{server, "Ben's phone"};
};

} // namespace

TEST_F(PlayerRequestsTest, ADeviceFindsItsPlayerAgain)
{
    ada.Call("ClaimDailyGift");
    TestPlayer again(server, "Ada's phone");
    EXPECT_EQ(again.Balance("SC"), 150);
    EXPECT_EQ(ben.Balance("SC"), 100);
    EXPECT_EQ(ErrorCode(LoginWithCustomIDRequest{""}), Code(BackendErrorCode::InvalidRequest));
    EXPECT_EQ(ErrorCode(LoginWithCustomIDRequest{"nobody", false}), Code(BackendErrorCode::AccountNotFound));
    EXPECT_EQ(ErrorCode(LoginWithFacebookRequest{"token"}), Code(BackendErrorCode::AccountNotFound));

    const auto reply = server.Answer("no ticket", GetPlayerInfoRequest(), ada.now);
    EXPECT_TRUE(std::get<BackendError>(reply).Is(BackendErrorCode::NotSignedIn));
}

TEST_F(PlayerRequestsTest, AnIdentityBelongsToOneAccountUntilItIsTaken)
{
    ben.Ask(UpdateDisplayNameRequest{"Ben"});
    ben.Ask(LinkFacebookAccountRequest{"token"});
    ben.Ask(LinkFacebookAccountRequest{"token"}); // linking again is no conflict
    EXPECT_EQ(ErrorCode(LinkFacebookAccountRequest{"token"}), 1012);

    const auto owner = ada.Ask(LoginWithFacebookRequest{"token", {.playerProfile = true, .accountInfo = true}});
    EXPECT_EQ(owner.info->playerProfile->displayName, "Ben");
    EXPECT_EQ(owner.info->accountInfo->created, ada.now);
    EXPECT_FALSE(owner.info->inventory);

    ada.Ask(LinkFacebookAccountRequest{"token", true});
    EXPECT_EQ(ada.Ask(LoginWithFacebookRequest{"token"}).playerId, Id(ada, "Ada's phone"));
}

TEST_F(PlayerRequestsTest, ALoadHoldsWhatTheGameNeeds)
{
    const auto info = *ada.Ask(GetPlayerInfoRequest{
        {.titleData = true, .playerProfile = true, .virtualCurrency = true, .inventory = true, .readOnlyData = true}});
    EXPECT_EQ(info.titleData->at("MinTrophiesToOnline"), "300");
    EXPECT_EQ(*info.virtualCurrency, (CurrencyBalances{{"SC", 100}, {"HC", 20}, {"SO", 0}}));
    EXPECT_EQ(info.inventory->size(), 10u);
    EXPECT_EQ(info.readOnlyData->at("Trophies"), "0");
    for (const char* key : {"IsDebug", "Tutorial0Step", "LastDailyGiftClaimTime", "Campaigns"})
        EXPECT_FALSE(info.readOnlyData->contains(key)) << key << " means something by being there";
}

TEST_F(PlayerRequestsTest, PurchasesCostTheStoresPrice)
{
    for (int i = 0; i < 2; ++i) // twice, as if the first answer had been lost
        ada.Ask(PurchaseItemRequest{"Coins", "CoinsPack", "HC", 20, "key"});
    EXPECT_EQ(ada.Balance("HC"), 0);
    EXPECT_EQ(ada.Balance("SC"), 300);

    const std::pair<PurchaseItemRequest, BackendErrorCode> refused[] = {
        {{"Coins", "CoinsPack", "HC", 20, "other"}, BackendErrorCode::Refused}, // not enough drops left
        {{"Coins", "CoinsPack", "HC", 0}, BackendErrorCode::Refused},
        {{"Coins", "CoinsPack", "SC", 20}, BackendErrorCode::Refused},
        {{"Coins", "EpicCardPack", "SO", 1}, BackendErrorCode::InvalidRequest},
        {{"Nowhere", "CoinsPack", "HC", 20}, BackendErrorCode::InvalidRequest},
    };
    for (const auto& [request, code] : refused)
        EXPECT_EQ(ErrorCode(request), Code(code)) << request.storeId << request.itemId << request.price;
}

TEST_F(PlayerRequestsTest, FriendsAreListedWithTheirProfiles)
{
    const auto bensId = Id(ben, "Ben's phone");
    ben.Ask(UpdateDisplayNameRequest{"Ben"});
    ben.Ask(UpdateAvatarUrlRequest{"https://example.com/ben.png"});
    ben.Call("BattleFinished", {{"ResultType", "Victory"}});

    EXPECT_TRUE(ada.Ask(AddFriendRequest{bensId}).created);
    EXPECT_EQ(ErrorCode(AddFriendRequest{bensId}), 1183);
    EXPECT_EQ(ErrorCode(AddFriendRequest{"' OR 1 = 1"}), Code(BackendErrorCode::PlayerNotFound));
    EXPECT_EQ(ErrorCode(AddFriendRequest{Id(ada, "Ada's phone")}), Code(BackendErrorCode::PlayerNotFound));

    const auto friends = ada.Ask(GetFriendsRequest());
    ASSERT_EQ(friends.size(), 1u);
    EXPECT_EQ(friends[0].displayName, "Ben");
    EXPECT_EQ(friends[0].profile->avatarUrl, "https://example.com/ben.png");
    EXPECT_EQ(friends[0].profile->statistics.at("Trophies"), 32);

    EXPECT_EQ(ben.Ask(GetFriendsRequest()).at(0).playerId, Id(ada, "Ada's phone")) << "friendship is mutual";
    EXPECT_EQ(server.AddedFriends(Id(ada, "Ada's phone")), std::set{bensId});
    EXPECT_TRUE(server.AddedFriends(bensId).empty());
    EXPECT_TRUE(ben.Ask(AddFriendRequest{Id(ada, "Ada's phone")}).created) << "and can be returned";
    EXPECT_EQ(ben.Ask(GetFriendsRequest()).size(), 1u);
    ben.Ask(RemoveFriendRequest{Id(ada, "Ada's phone")});
    EXPECT_EQ(ErrorCode(RemoveFriendRequest{bensId}), 1272);
    EXPECT_TRUE(ada.Ask(GetFriendsRequest()).empty());
}

TEST_F(PlayerRequestsTest, StrangersLeaveRoomForFriends)
{
    const auto adasId = Id(ada, "Ada's phone");
    const auto addAda = [&](const std::string& deviceId) {
        TestPlayer player(server, deviceId);
        player.Call("BattleFinished", {{"ResultType", "Defeat"}});
        EXPECT_TRUE(player.Ask(AddFriendRequest{adasId}).created) << deviceId;
        return Id(player, deviceId);
    };
    TestPlayer cleo(server, "Cleo's phone");
    for (int i = 0; i < 250; ++i)
        addAda(std::to_string(i));
    const std::vector friends{addAda("Cleo's phone"), addAda("Dora's phone")};
    EXPECT_TRUE(ada.Ask(AddFriendRequest{friends.back()}).created);

    const auto listed = ada.Ask(GetFriendsRequest());
    EXPECT_EQ(listed.size(), 201u);
    for (const auto& id : friends)
        EXPECT_EQ(std::ranges::count(listed, id, &Friend::playerId), 1);
}

TEST_F(PlayerRequestsTest, PlayersAreRankedByTrophies)
{
    TestPlayer cleo(server, "Cleo's phone");
    for (auto* winner : {&cleo, &cleo, &ben})
        winner->Call("BattleFinished", {{"ResultType", "Victory"}});

    const auto all = ada.Ask(GetLeaderboardRequest{"Trophies", 0, 100});
    ASSERT_EQ(all.size(), k_rivals + 3);
    for (std::size_t i = 1; i < all.size(); ++i)
    {
        EXPECT_EQ(all[i].position, i);
        EXPECT_LE(all[i].profile->Statistic("Trophies"), all[i - 1].profile->Statistic("Trophies"));
    }
    EXPECT_EQ(all.back().playerId, Id(ada, "Ada's phone"));
    EXPECT_EQ(ada.Ask(GetLeaderboardRequest{"Trophies", 5, 2}).at(1).playerId, all[6].playerId);

    const auto own = cleo.Ask(GetLeaderboardAroundPlayerRequest{"Trophies", 1});
    ASSERT_EQ(own.size(), 1u);
    EXPECT_EQ(own[0].playerId, Id(cleo, "Cleo's phone"));
    EXPECT_EQ(own[0].profile->Statistic("Trophies"), 64);
    EXPECT_EQ(own[0].playerId, all[static_cast<std::size_t>(own[0].position)].playerId);
}

TEST_F(PlayerRequestsTest, ANameCanBeShown)
{
    EXPECT_EQ(ErrorCode(UpdateDisplayNameRequest{"愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛愛"}), 0);
    for (const auto& name : {std::string("Ada\n\n\nwins"), std::string(26, 'x'), std::string(5, ' ')})
        EXPECT_EQ(ErrorCode(UpdateDisplayNameRequest{name}), Code(BackendErrorCode::InvalidRequest));
}

TEST_F(PlayerRequestsTest, AFileIsStoredOnceItsUploadIsFinished)
{
    const auto upload = [&](const std::string& name, const std::string& content) {
        ada.Ask(UploadFileRequest{ada.Ask(InitiateFileUploadRequest{name}).uploadUrl, content});
        ada.Ask(FinalizeFileUploadRequest{name});
    };
    EXPECT_NE(ErrorCode(FinalizeFileUploadRequest{"Replay0.json"}), 0);
    for (int i = 0; i < 10; ++i)
        upload("Replay" + std::to_string(i % 5) + ".json", "a battle");
    EXPECT_EQ(ada.ErrorCode([&] { upload("Sixth.json", "a battle"); }), Code(BackendErrorCode::Refused));
    upload("Replay0.json", "the latest");
    EXPECT_NE(ErrorCode(UploadFileRequest{"https://example.com", "text"}), 0);
}
