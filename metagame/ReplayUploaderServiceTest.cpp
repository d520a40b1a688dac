#include "metagame/ReplayUploaderService.h"

#include "metagame/TestGame.h"
#include "platform/base/File.h"
#include "platform/base/Preferences.h"

#include <gtest/gtest.h>

using namespace ZUB;

TEST(ReplayUploaderServiceTest, FillsFiveSlotsInTurnWhateverFails)
{
    TestGame game;
    const auto preferences = Platform::OpenPreferences("");
    const std::string path = game.folder.File("Replay.json");
    ReplayUploaderService uploader(game.client, *preferences, path);

    uploader.UploadReplay(); // there is no replay yet
    game.Pass(0.2);
    EXPECT_TRUE(game.spy.All<FinalizeFileUploadRequest>().empty());

    Platform::WriteFile(path, "a battle");
    for (int i = 0; i < 5; ++i)
    {
        uploader.UploadReplay();
        uploader.UploadReplay(); // ignored, because the previous upload still runs
        game.Pass(0.2);
    }
    std::string names;
    for (const auto& request : game.spy.All<FinalizeFileUploadRequest>())
        names += request.fileName + " ";
    EXPECT_EQ(names, "Replay1.json Replay2.json Replay3.json Replay4.json Replay0.json ");
    EXPECT_EQ(game.spy.All<UploadFileRequest>().back().content, "a battle");
}
