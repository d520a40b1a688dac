#include "platform/frame/FrameLoop.h"
#include "services/BackendClient.h"
#include "services/local/BackendContent.h"
#include "services/local/LocalBackend.h"
#include "services/local/Texts.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "tools/bench/RichPlayer.h"

using namespace ZUB;

namespace
{

constexpr double k_frameTime = 1e9 / 60; // ns

struct Game
{
    explicit Game(const std::string& path) : backend({.databasePath = path}, frames), client(backend, frames)
    {
        Ask(LoginWithCustomIDRequest{"device"});
    }

    // Steps frames without waiting for the clock, so that the work is measured and not the frame rate.
    template <typename Request>
    typename Request::Answer Ask(Request request)
    {
        const auto task = client.Call(std::move(request));
        while (!task.HasEnded())
            frames.Step(0);
        return task.Result();
    }

    void Load()
    {
        const auto info = Ask(GetPlayerInfoRequest{
            {.titleData = true,
             .playerProfile = true,
             .virtualCurrency = true,
             .inventory = true,
             .readOnlyData = true}});
        Bench::Check(info->inventory->size() >= 500, "the player has 500 cards");
        Ask(GetCatalogItemsRequest());
        for (const char* store : {"SpecialOffer", "Coins", "Drops"})
            Ask(GetStoreItemsRequest{store});
    }

    Platform::FrameLoop frames;
    LocalBackend backend;
    BackendClient client;
};

void MeasureUpgrades(const std::string& path, const BackendContent& content)
{
    std::vector<std::string> upgrades;
    for (const auto& [rarity, cards] : content.cardsByRarity)
        for (const auto& card : cards)
            for (int level = 0; const auto* step = content.FindLevelStep(card, level); ++level)
                upgrades.push_back(
                    R"({"IdempotencyKey": ")" + RandomId() + R"(", "ItemId": ")" + card + R"(", "CurrentLevel": )" +
                    std::to_string(level) + R"(, "Amount": )" + std::to_string(step->copies) + R"(, "Cost": )" +
                    std::to_string(step->coins) + "}");
    Game game(path);
    std::size_t next = 0;
    const auto time = Bench::TimeSpread(
        [&] { game.Ask(ExecuteFunctionRequest{"UpgradeCard", upgrades[next++]}); }, static_cast<int>(upgrades.size()));
    Bench::Row("an upgrade, from call to answer", time.median / 1e3, "us", k_frameTime / 1e3);
    Bench::Row("an upgrade, 99 of 100 are faster", time.slowest / 1e3, "us", k_frameTime / 1e3);
}

} // namespace

void Bench::Backend()
{
    Heading("The backend inside the game");
    const RichPlayer player;
    Row("start to loaded answers with 500 cards", Time([&] { Game(player.DatabasePath()).Load(); }) / 1e6, "ms", 50);
    MeasureUpgrades(player.DatabasePath(), LoadBackendContent("content/backend"));
    MeasureSync();
}
