#include "metagame/PlayerData.h"
#include "metagame/PlayerInventory.h"
#include "metagame/PlayFabPlayerStore.h"
#include "metagame/TitleCatalog.h"
#include "metagame/TitleData.h"
#include "metagame/ZUBPlayFabApi.h"
#include "platform/base/Bin.h"
#include "propagator/NodeGraph.h"
#include "services/Analytics.h"
#include "services/BackendClient.h"
#include "services/local/LocalBackend.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "tools/bench/RichPlayer.h"

using namespace ZUB;

namespace
{

constexpr double k_frameTime = 1e9 / 60; // ns

// Signs in and loads the player's data, as the game does at its start.
struct Game
{
    explicit Game(const std::string& databasePath) : backend({.databasePath = databasePath}, frames)
    {
        Await(client.Call(LoginWithCustomIDRequest{"device"}));
        Await(api.GetFullPlayerInfo());
        graph.Propagate(true);
    }
    ~Game()
    {
        for (Platform::IDisposable* model :
             std::initializer_list<Platform::IDisposable*>{&api, &store, &inventory, &player})
            model->Dispose();
        Platform::Bin::Empty();
    }

    // Steps frames without waiting for the clock, so that the work is measured and not the frame rate.
    template <typename T>
    void Await(const Platform::Task<T>& task)
    {
        while (!task.HasEnded())
            frames.Step(0);
        Bench::Check(task.IsCompleted(), "the backend agrees");
    }

    Platform::FrameLoop frames;
    LocalBackend backend;
    BackendClient client{backend, frames};
    Propagator::NodeGraph graph;
    Propagator::PriorityInterval interval{1000, 9000};
    Analytics analytics;
    TitleData title;
    TitleCatalog catalog;
    PlayerData player{graph, interval, frames};
    PlayerInventory inventory{graph, interval};
    PlayFabPlayerStore store{graph, catalog, interval};
    ZUBPlayFabApi api{graph, interval, title, catalog, player, inventory, store, client, analytics, frames};
};

void MeasureUpgrades(const std::string& databasePath)
{
    Game game(databasePath);
    std::vector<std::pair<std::string, int>> upgrades; // card, level
    for (const auto& [cardId, card] : game.catalog.Cards())
        for (int level = 0; game.title.GetLevelUpRequirement(card.rarity, level); ++level)
            upgrades.emplace_back(cardId, level);

    std::size_t next = 0;
    const auto time = Bench::TimeSpread(
        [&] {
            const auto& [cardId, level] = upgrades[next++];
            game.Await(game.api.UpgradeCard(cardId, level));
            Bench::Check(game.inventory.GetCardLevel(cardId) == level + 1, "the card has risen");
        },
        static_cast<int>(upgrades.size()));
    Bench::Row("an upgrade, from call to written models", time.median / 1e3, "us", k_frameTime / 1e3);
    Bench::Row("an upgrade, 99 of 100 are faster", time.slowest / 1e3, "us", k_frameTime / 1e3);
}

} // namespace

void Bench::Metagame()
{
    Heading("The player's data");
    const RichPlayer player;
    Row("start to loaded player with 500 cards", Time([&] { const Game game(player.DatabasePath()); }) / 1e6, "ms", 50);
    MeasureUpgrades(player.DatabasePath());
    MeasureSync();
}
