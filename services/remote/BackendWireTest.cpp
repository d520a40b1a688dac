#include "services/remote/BackendWire.h"

#include "platform/base/JsonReader.h"

#include <gmock/gmock.h>

using namespace ZUB;

namespace
{

std::string Exchanged(const std::string& secret) { return "not " + secret; }

std::string Again(const BackendRequest& request)
{
    return WriteRequest(ReadRequest(WriteRequest(request, [](const auto& secret) { return secret; })), Exchanged);
}

TEST(BackendWireTest, SecretsLeaveTheGameExchanged)
{
    const BackendRequest requests[] = {
        LoginWithAndroidDeviceIDRequest{.androidDeviceId = "own"},
        LoginWithIOSDeviceIDRequest{.deviceId = "own"},
        LoginWithCustomIDRequest{"own"},
        LoginWithFacebookRequest{"own"},
        LoginWithGooglePlayGamesServicesRequest{"own"},
        LoginWithGameCenterRequest{"own", "own", "own"},
        LinkFacebookAccountRequest{"own"},
        LinkGooglePlayGamesServicesAccountRequest{"own"},
        LinkGameCenterAccountRequest{"own", "own", "own"}};
    for (const auto& request : requests)
        EXPECT_THAT(
            Again(request),
            testing::AllOf(testing::HasSubstr("\"not own\""), testing::Not(testing::HasSubstr("\"own\""))));
}

TEST(BackendWireTest, RepliesArriveWhole)
{
    const std::map<std::string, std::string> texts{{"key", "value \"x\"\n"}};
    const ItemInstance item{"Card", "AxeKick", "1", 3, texts};
    const PlayerProfile profile{"Ångström 漢字", std::nullopt, {{"Trophies", 7}}};
    const PlayerInfo info{texts,    profile, {{{"SC", 100}}},
                          {{item}}, texts,   {{std::chrono::sys_seconds(std::chrono::seconds(1'800'000'000))}}};
    const BundleContents bundle{{{"HC", 5}}, {"A", "A"}};
    const std::pair<BackendRequest, BackendReply> cases[] = {
        {LoginWithCustomIDRequest(), SignInAnswer{"id", {"id", "player"}, "ticket", info}},
        {GetPlayerInfoRequest(), std::optional(info)},
        {GetPlayerInfoRequest(), std::optional<PlayerInfo>()},
        {GetCatalogItemsRequest(), std::vector{CatalogItem{"Card", "AxeKick", "Axe", "{}", bundle}}},
        {GetUserInventoryRequest(), UserInventory{{item}, {{"SC", -1}}}},
        {GetFriendsRequest(), std::vector{Friend{"id", "name", profile}}},
        {GetFriendsRequest(), BackendError(BackendErrorCode::Refused, "No")},
        {UpdateAvatarUrlRequest(), Done()}};
    for (const auto& [request, reply] : cases)
    {
        const auto text = WriteReply(reply);
        const auto read = ReadReply(request, text);
        EXPECT_EQ(read.index(), reply.index());
        EXPECT_EQ(WriteReply(read), text);
    }
}

TEST(BackendWireTest, WhatIsDamagedIsRefused)
{
    for (const auto* text :
         {"", "[]", "{}", R"({"class":"GetEverything"})", R"({"class":"GetStoreItems","storeId":7})", "\xFF"})
        EXPECT_THROW(ReadRequest(text), Platform::JsonError) << text;
    for (const auto* text : {"", "{}", R"({"answer":7})", R"({"answer":[{"position":"x"}]})", R"({"error":null})"})
        EXPECT_THROW(ReadReply(GetLeaderboardRequest(), text), Platform::JsonError) << text;
}

} // namespace
