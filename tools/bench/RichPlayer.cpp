#include "tools/bench/RichPlayer.h"

#include "services/local/BackendContent.h"
#include "services/local/Database.h"
#include "services/local/LocalServer.h"
#include "services/local/Schema.h"
#include "tools/bench/Harness.h"

#include <fcntl.h>
#include <unistd.h>

namespace Bench
{

RichPlayer::RichPlayer()
{
    const std::string contentFolder = "content/backend";
    ZUB::LocalServer(_path, contentFolder).Answer("", ZUB::LoginWithCustomIDRequest{"device"}, {});

    ZUB::Database database(_path, ZUB::k_backendSchema);
    ZUB::Transaction transaction(database);
    database.Run("UPDATE players SET coins = 1000000000 WHERE playerId NOT LIKE 'rival%'");
    database.Run("DELETE FROM cards");
    const auto add = [&](const std::string& card) {
        database.Run(
            "INSERT INTO cards (player, itemId, amount) SELECT id, ?, 1000000 FROM players WHERE coins = 1000000000",
            card);
    };
    int count = 0;
    for (const auto& [rarity, cards] : ZUB::LoadBackendContent(contentFolder).cardsByRarity)
        for (const auto& card : cards)
            add(card), ++count;
    for (; count < 500; ++count)
        add("Card" + std::to_string(count));
    transaction.Commit();
}

// Measures what a database commit does: it appends a few pages and waits until they are on the disk.
void MeasureSync()
{
    const auto path = std::filesystem::temp_directory_path() / ("zub-sync-" + std::to_string(getpid()));
    const int file = open(path.c_str(), O_CREAT | O_WRONLY, 0600);
    Check(file >= 0, "a file can be made");
    const std::string pages(5 * 4096, 'x');
    const auto time = TimeSpread(
        [&] { Check(write(file, pages.data(), pages.size()) > 0 && fdatasync(file) == 0, "the disk works"); }, 200);
    close(file);
    std::filesystem::remove(path);
    Row("a disk's sync, which an upgrade waits for", time.median / 1e3, "us");
}

} // namespace Bench
