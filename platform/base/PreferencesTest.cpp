#include "platform/base/Preferences.h"

#include "platform/base/File.h"
#include "platform/base/LogCapture.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <sys/stat.h>

namespace Platform
{
namespace
{

class Files : public testing::Test
{
protected:
    ~Files() override { std::filesystem::remove_all(folder); }

    int Count() const
    {
        int count = 0;
        for ([[maybe_unused]] const auto& entry : std::filesystem::directory_iterator(folder))
            count++;
        return count;
    }

    static std::string MakeFolder()
    {
        std::string name = std::filesystem::temp_directory_path() / "baseXXXXXX";
        return mkdtemp(name.data());
    }

    std::string folder = MakeFolder();
    std::string path = folder + "/settings.json";
};

TEST_F(Files, PreferencesOutliveTheProgram)
{
    path = folder + "/new/folder/settings.json";
    auto first = OpenPreferences(path);
    first->SetInt("quality", 2);
    first->SetText("language", "fr \xff");
    first->SetInt("old", 1);
    first->Delete("old");
    first->Save();
    first->SetInt("quality", 3); // never saved

    auto second = OpenPreferences(path);
    EXPECT_EQ(second->GetInt("quality"), 2);
    EXPECT_TRUE(second->GetText("language").starts_with("fr "));
    EXPECT_FALSE(second->Has("old"));
    EXPECT_EQ(second->GetInt("old", 7), 7);
    EXPECT_EQ(second->GetInt("language", 7), 7);

    std::filesystem::remove(path);
    second->SetInt("quality", 2);
    second->Save();
    EXPECT_FALSE(std::filesystem::exists(path)) << "nothing has changed that needs saving";
}

TEST_F(Files, TwoProcessesKeepEachOthersPreferences)
{
    WriteFile(path, R"({"language": "fr", "quality": 2, "volume": 3})");
    const auto first = OpenPreferences(path);
    const auto second = OpenPreferences(path);
    first->SetInt("quality", 1);
    first->Delete("volume");
    first->SetInt("shadows", 0);
    first->Save();
    second->SetText("language", "de");
    second->Delete("shadows");
    second->Save();
    EXPECT_EQ(second->GetInt("quality"), 1);
    const auto next = OpenPreferences(path);
    EXPECT_EQ(next->GetText("language"), "de");
    EXPECT_EQ(next->GetInt("quality"), 1);
    EXPECT_FALSE(next->Has("volume"));
    EXPECT_FALSE(next->Has("shadows"));
}

TEST_F(Files, DamagedPreferencesAreKeptAside)
{
    for (const std::string content : {"{\"quality\": 2", "[]", ""})
    {
        Log::Capture log;
        WriteFile(path, content);
        auto preferences = OpenPreferences(path);
        EXPECT_EQ(log.Texts(Log::Level::Error).size(), 1U);
        EXPECT_FALSE(preferences->Has("quality"));
        preferences->SetInt("quality", 1);
        preferences->Save();
        EXPECT_EQ(OpenPreferences(path)->GetInt("quality"), 1);
    }
    EXPECT_EQ(ReadFile(path + ".damaged"), "{\"quality\": 2");
    EXPECT_EQ(ReadFile(path + ".damaged2"), "[]");
    EXPECT_EQ(ReadFile(path + ".damaged3"), "");
}

TEST_F(Files, PreferencesThatCantBeOpenedForAMomentAreNotLost)
{
    Log::Capture log;
    WriteFile(path, R"({"account": "old", "quality": 2})");
    std::filesystem::rename(path, folder + "/elsewhere");
    std::filesystem::create_directory(path); // the path exists, but can't be read
    const auto preferences = OpenPreferences(path);
    EXPECT_FALSE(preferences->Has("account"));
    preferences->SetText("account", "new");
    preferences->SetInt("volume", 3);
    preferences->Save();
    std::filesystem::remove(path);
    std::filesystem::rename(folder + "/elsewhere", path);
    EXPECT_EQ(ReadFile(path), R"({"account": "old", "quality": 2})");

    EXPECT_EQ(preferences->GetText("account"), "old");
    preferences->Save();
    EXPECT_EQ(OpenPreferences(path)->GetText("account"), "old");
    EXPECT_EQ(OpenPreferences(path)->GetInt("volume"), 3);
    EXPECT_EQ(Count(), 1);
}

TEST_F(Files, WhatAKilledProgramLeftIsRemoved)
{
    for (const std::string& file :
         {path, path + ".aB3xYz", path + ".qwerty", path + ".damaged", folder + "/other.aB3xYz"})
        WriteFile(file, "{}");
    std::filesystem::last_write_time(
        path + ".aB3xYz", std::filesystem::file_time_type::clock::now() - std::chrono::hours(1));
    OpenPreferences(path);
    EXPECT_FALSE(std::filesystem::exists(path + ".aB3xYz"));
    EXPECT_EQ(Count(), 4) << "another program may be writing just now";
}

TEST_F(Files, PreferencesOfAnImpossiblePathStartEmpty)
{
    Log::Capture log;
    EXPECT_FALSE(OpenPreferences(folder + "/" + std::string(1000, 'x'))->Has("quality"));
    EXPECT_FALSE(log.Texts(Log::Level::Error).empty());
}

TEST_F(Files, FailedSaveIsLoggedAndTriedAgain)
{
    WriteFile(folder + "/blocked", "a file where a folder should be");
    auto preferences = OpenPreferences(folder + "/blocked/settings.json");
    preferences->SetInt("quality", 1);
    {
        Log::Capture log;
        preferences->Save();
        preferences->Save();
        EXPECT_EQ(log.Texts(Log::Level::Error).size(), 1U);
    }
    std::filesystem::remove(folder + "/blocked");
    preferences->Save();
    EXPECT_EQ(OpenPreferences(folder + "/blocked/settings.json")->GetInt("quality"), 1);
}

TEST_F(Files, WritingReplacesAsAWhole)
{
    WriteFile(path, "a longer old content");
    const auto forAll = std::filesystem::perms{0644};
    std::filesystem::permissions(path, forAll);
    WriteFile(path, "new");
    EXPECT_EQ(ReadFile(path), "new");
    EXPECT_EQ(std::filesystem::status(path).permissions(), forAll);
    EXPECT_EQ(Count(), 1) << "a temporary file is left";

    std::filesystem::create_directory(folder + "/taken");
    ASSERT_EQ(mkfifo((folder + "/pipe").c_str(), 0600), 0);
    for (const std::string other : {"/taken", "/pipe"})
        EXPECT_THROW(WriteFile(folder + other, "x"), std::runtime_error);
    EXPECT_TRUE(std::filesystem::is_fifo(folder + "/pipe")) << "a device would be gone";
    EXPECT_EQ(Count(), 3) << "a temporary file is left";
}

TEST_F(Files, ReadingKeepsToTheLimit)
{
    WriteFile(path, std::string(1000, 'x'));
    EXPECT_EQ(ReadFile(path, 1000).size(), 1000U);
    EXPECT_THROW(ReadFile(path, 999), std::runtime_error);
    EXPECT_THROW(ReadFile("/dev/zero", 10), std::runtime_error);
    EXPECT_THROW(ReadFile(folder), std::runtime_error);
    EXPECT_GT(ReadFile("/proc/self/status").size(), 100U); // this file reports a size of 0
}

} // namespace
} // namespace Platform
