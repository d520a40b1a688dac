#include "services/local/Database.h"

#include "platform/base/File.h"
#include "platform/base/LogCapture.h"
#include "services/local/Schema.h"
#include "services/local/TestEconomy.h"
#include "services/local/TestFolder.h"
#include "services/local/TestPlayer.h"

#include <gtest/gtest.h>

#include <csignal>
#include <sys/resource.h>
#include <thread>

using namespace ZUB;

namespace
{

constexpr DatabaseSchema k_schema{.applicationId = 77, .version = 2, .tables = "CREATE TABLE notes (text TEXT)"};

class DatabaseTest : public testing::Test
{
protected:
    std::string OpeningError(const DatabaseSchema& schema)
    {
        try
        {
            Database database(path, schema);
        }
        catch (const DatabaseError& error)
        {
            return error.what();
        }
        return "";
    }

    const TestFolder folder;
    const std::string path = folder.File("players.db");
};

} // namespace

TEST_F(DatabaseTest, KeepsWhatIsCommittedAndNothingElse)
{
    {
        Database database(path, k_schema);
        {
            Transaction transaction(database);
            database.Run("INSERT INTO notes VALUES (?)", std::string("kept"));
            transaction.Commit();
        }
        Transaction transaction(database);
        database.Run("INSERT INTO notes VALUES (?)", std::string("dropped"));
    }
    Database database(path, k_schema);
    constexpr const char* k_select = "SELECT text FROM notes";
    auto rows = database.Query(k_select);
    ASSERT_TRUE(rows.Next());
    EXPECT_THROW(database.Query(k_select), DatabaseError) << "it would start from the beginning";
    EXPECT_EQ(rows.Text(0), "kept");
    EXPECT_FALSE(rows.Next());
}

TEST_F(DatabaseTest, UpgradesOlderFilesOnce)
{
    constexpr const char* k_upgrades[] = {"ALTER TABLE notes ADD author TEXT", "UPDATE notes SET author = 'Ada'"};
    Database(path, {77, 1, k_schema.tables}).Run("INSERT INTO notes VALUES ('kept')");
    for (int start = 0; start < 2; ++start)
    {
        Database database(path, {77, 3, "", k_upgrades});
        auto rows = database.Query("SELECT author || ': ' || text FROM notes");
        ASSERT_TRUE(rows.Next());
        EXPECT_EQ(rows.Text(0), "Ada: kept");
    }
}

TEST_F(DatabaseTest, PlayersOfTheFirstVersionPlayOn)
{
    LocalServer(path, k_testEconomy);
    {
        Database database(path, k_backendSchema);
        database.Run("ALTER TABLE players DROP COLUMN chatToken");
        database.Run("PRAGMA user_version = 1");
    }
    LocalServer server(path, k_testEconomy);
    EXPECT_NE(TestPlayer(server).Ask(GetChatTokenRequest()).token, "");
}

TEST_F(DatabaseTest, LeavesFilesAloneThatItCantUse)
{
    const auto make = [&](const DatabaseSchema& schema) {
        folder.Clear();
        Database database(path, schema);
        for (int i = 0; i < 1000; ++i)
            database.Run("INSERT INTO notes VALUES (?)", std::string(100, 'x'));
    };
    const std::pair<std::string, std::function<void()>> cases[] = {
        {"newer version", [&] { make({77, 3, k_schema.tables}); }},
        {"no upgrade from its version 1", [&] { make({77, 1, k_schema.tables}); }},
        {"negative version",
         [&] {
             make(k_schema);
             Database(path, k_schema).Run("PRAGMA user_version = -1");
         }},
        {"another program", [&] { make({78, 2, k_schema.tables}); }},
        {"not a database", [&] { Platform::WriteFile(path, std::string(5000, 'x')); }},
        {"", // truncated
         [&] {
             make(k_schema);
             std::filesystem::resize_file(path, std::filesystem::file_size(path) / 2);
         }},
        {"", // overwritten in the middle
         [&] {
             make(k_schema);
             auto content = Platform::ReadFile(path);
             std::fill_n(content.begin() + 20'000, 20'000, '\x55');
             Platform::WriteFile(path, content);
         }},
    };
    for (const auto& [reason, prepare] : cases)
    {
        prepare();
        const auto content = Platform::ReadFile(path);
        const auto error = OpeningError(k_schema);
        EXPECT_NE(error.find(path), std::string::npos) << reason << ": " << error;
        EXPECT_NE(error.find(reason), std::string::npos) << error;
        EXPECT_TRUE(Platform::ReadFile(path) == content) << error;
    }
}

TEST_F(DatabaseTest, AFullDiskIsAnErrorThatLosesNothing)
{
    const Platform::Log::Capture log;
    LocalServer server(path, k_testEconomy);
    TestPlayer player(server);
    player.Call("ClaimDailyGift");

    // Simulates a full disk: no file may grow any more.
    const auto formerHandler = std::signal(SIGXFSZ, SIG_IGN);
    rlimit former{};
    getrlimit(RLIMIT_FSIZE, &former);
    const rlimit full{std::filesystem::file_size(path + "-wal"), former.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    const auto code = player.ErrorCode([&] { player.Call("SetBattlerViewData", {{"value", std::string(9000, 'x')}}); });
    setrlimit(RLIMIT_FSIZE, &former);
    std::signal(SIGXFSZ, formerHandler);

    EXPECT_EQ(code, static_cast<int>(BackendErrorCode::ServiceUnavailable));
    EXPECT_EQ(player.ReadOnly("BattlerViewData"), "");
    EXPECT_EQ(player.Balance("SC"), 150);
    EXPECT_EQ(player.ErrorCode([&] { player.Call("SetBattlerViewData", {{"value", "short"}}); }), 0) << "space again";
}

TEST_F(DatabaseTest, GamesCanStartTogetherOnANewFile)
{
    for (int round = 0; round < 20; ++round)
    {
        folder.Clear();
        std::vector<std::string> errors(4);
        std::vector<std::thread> games;
        for (auto& error : errors)
            games.emplace_back([&] { error = OpeningError(k_schema); });
        for (auto& game : games)
            game.join();
        EXPECT_EQ(errors, std::vector<std::string>(4));
    }
}

TEST_F(DatabaseTest, TwoGamesPlaySideBySide)
{
    constexpr int k_battles = 50;
    const auto play = [&](const std::string& device) {
        LocalServer server(path, k_testEconomy);
        TestPlayer player(server, device);
        for (int i = 0; i < k_battles; ++i)
            player.Call("BattleFinished", {{"ResultType", "Victory"}});
    };
    std::thread other([&] { play("second"); });
    play("first");
    other.join();

    LocalServer server(path, k_testEconomy);
    const int withoutTraining = k_battles - 3; // wins that give coins instead, because all training slots are full
    for (const char* device : {"first", "second"})
        EXPECT_EQ(TestPlayer(server, device).Balance("SC"), 100 + 20 * k_battles + 30 * withoutTraining);
}

TEST_F(DatabaseTest, ATrainingThatHasLeftTheGameKeepsNobodyOut)
{
    LocalServer server(path, k_testEconomy);
    const auto countTrainings = [&] {
        return std::ranges::count(TestPlayer(server).Ask(GetUserInventoryRequest()).items, "Training", [](auto& item) {
            return item.itemClass;
        });
    };
    const auto trainings = countTrainings();
    Database(path, k_backendSchema).Run("UPDATE trainings SET itemId = 'Forgotten' WHERE slot = 0");
    EXPECT_EQ(countTrainings(), trainings - 1);
}
