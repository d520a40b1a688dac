#include "platform/frame/FrameLoop.h"
#include "services/BackendClient.h"
#include "services/local/BackendContent.h"
#include "services/local/Database.h"
#include "services/local/LocalBackend.h"
#include "services/local/Schema.h"
#include "services/local/Texts.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

#include <fcntl.h>
#include <filesystem>
#include <unistd.h>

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

    // The frames don't wait for their time, so this measures work and not the frame rate.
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

// A rich player with 500 kinds of cards.
void Fill(const std::string& path, const BackendContent& content)
{
    Game game(path);
    Database database(path, k_backendSchema);
    Transaction transaction(database);
    database.Run("UPDATE players SET coins = 1000000000");
    database.Run("DELETE FROM cards");
    const auto add = [&](const std::string& card) {
        database.Run("INSERT INTO cards (player, itemId, amount) SELECT id, ?, 1000000 FROM players", card);
    };
    int count = 0;
    for (const auto& [rarity, cards] : content.cardsByRarity)
        for (const auto& card : cards)
            add(card), ++count;
    for (; count < 500; ++count)
        add("Card" + std::to_string(count));
    transaction.Commit();
}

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

// What a commit adds on a disk: a few pages, appended and waited for.
void MeasureSync(const std::filesystem::path& folder)
{
    const auto path = folder / "sync";
    const int file = open(path.c_str(), O_CREAT | O_WRONLY, 0600);
    Bench::Check(file >= 0, "a file can be made");
    const std::string pages(5 * 4096, 'x');
    const auto time = Bench::TimeSpread(
        [&] { Bench::Check(write(file, pages.data(), pages.size()) > 0 && fdatasync(file) == 0, "the disk works"); },
        200);
    close(file);
    Bench::Row("a disk's sync, which an upgrade waits for", time.median / 1e3, "us");
}

} // namespace

void Bench::Backend()
{
    Heading("The backend inside the game");
    // In memory: the disk is measured by itself.
    const std::filesystem::path folder = "/dev/shm/zub-bench-" + std::to_string(getpid());
    const auto diskFolder = std::filesystem::temp_directory_path() / folder.filename();
    const std::string path = folder / "players.db";
    std::filesystem::create_directories(diskFolder);

    const auto content = LoadBackendContent("content/backend");
    Fill(path, content);
    Row("start to loaded player with 500 cards", Time([&] { Game(path).Load(); }) / 1e6, "ms", 50);
    MeasureUpgrades(path, content);
    MeasureSync(diskFolder);

    std::filesystem::remove_all(folder);
    std::filesystem::remove_all(diskFolder);
}
