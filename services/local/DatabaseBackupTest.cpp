#include "services/local/DatabaseBackup.h"

#include "platform/base/File.h"
#include "platform/base/LogCapture.h"
#include "services/local/TestEconomy.h"
#include "services/local/TestFolder.h"
#include "services/local/TestPlayer.h"

#include <gtest/gtest.h>

#include <thread>

using namespace ZUB;

namespace
{

class DatabaseBackupTest : public testing::Test
{
protected:
    std::string Name()
    {
        LocalServer server(path, k_testEconomy);
        TestPlayer player(server);
        return *player.Ask(GetPlayerInfoRequest{{.playerProfile = true}})->playerProfile->displayName;
    }
    void Rename(const std::string& name)
    {
        LocalServer server(path, k_testEconomy);
        TestPlayer(server).Ask(UpdateDisplayNameRequest{name});
    }

    const Platform::Log::Capture log;
    const TestFolder folder;
    const std::string path = folder.File("players.db");
};

} // namespace

TEST_F(DatabaseBackupTest, StandsInForDamagedData)
{
    const std::pair<const char*, std::function<void()>> faults[] = {
        {"emptied", [&] { std::filesystem::resize_file(path, 0); }},
        {"gone", [&] { std::filesystem::remove(path); }},
        {"not a database", [&] { Platform::WriteFile(path, std::string(5000, 'x')); }},
        {"cut off", [&] { std::filesystem::resize_file(path, std::filesystem::file_size(path) / 2); }},
        {"damaged with its log",
         [&] {
             Platform::WriteFile(path + "-wal", std::string(5000, 'x'));
             std::filesystem::resize_file(path, 5000);
         }},
    };
    for (const auto& [fault, damage] : faults)
    {
        Rename(fault);
        EXPECT_EQ(Name(), fault); // opening the database creates the backup
        damage();
        const auto errors = log.Texts(Platform::Log::Level::Error).size();
        EXPECT_EQ(Name(), fault);
        EXPECT_EQ(log.Texts(Platform::Log::Level::Error).size(), errors + 1) << "it is said";
        EXPECT_EQ(Name(), fault) << "and all is well again";
        EXPECT_EQ(log.Texts(Platform::Log::Level::Error).size(), errors + 1);
    }
    EXPECT_EQ(Platform::ReadFile(path + ".damaged2"), std::string(5000, 'x')) << "it may still be of use to someone";
}

TEST_F(DatabaseBackupTest, WithoutOneTheGameBeginsAnew)
{
    for (const auto& file : {path, path + ".copy"})
        Platform::WriteFile(file, std::string(5000, 'x'));
    EXPECT_EQ(Name(), "Player");
    EXPECT_EQ(log.Texts(Platform::Log::Level::Error).size(), 2);
}

TEST_F(DatabaseBackupTest, GamesThatStartTogetherAgree)
{
    Rename("Anna");
    Name();
    Platform::WriteFile(path, std::string(5000, 'x'));
    std::vector<std::string> names(4);
    std::vector<std::thread> games;
    for (auto& name : names)
        games.emplace_back([&] { name = Name(); });
    for (auto& game : games)
        game.join();
    EXPECT_EQ(names, std::vector<std::string>(4, "Anna"));
}

TEST_F(DatabaseBackupTest, AFileThatCanOnlyBeReadIsRefusedAtOnce)
{
    Rename("Anna");
    std::filesystem::permissions(path, std::filesystem::perms(0444));
    std::filesystem::permissions(folder.File(""), std::filesystem::perms::all);
    const uid_t user = geteuid();
    if (user == 0)
        ASSERT_EQ(seteuid(65534), 0); // as another user, because root may write to any file
    std::string error;
    try
    {
        LocalServer server(path, k_testEconomy);
    }
    catch (const std::runtime_error& exception)
    {
        error = exception.what();
    }
    ASSERT_EQ(seteuid(user), 0);
    EXPECT_NE(error.find("it can only be read"), std::string::npos) << error;
}
