#include "platform/base/File.h"
#include "platform/base/LogCapture.h"
#include "platform/base/Preferences.h"
#include "platform/frame/FrameLoop.h"
#include "services/local/LocalDevice.h"
#include "services/local/LocalLogins.h"
#include "services/local/LocalNotifications.h"
#include "services/local/TestFolder.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <sys/stat.h>

namespace ZUB
{
namespace
{

using testing::ElementsAre;
using testing::HasSubstr;

class LocalPhoneTest : public testing::Test
{
protected:
    TestFolder folder;
    Platform::Log::Capture log;
};

TEST_F(LocalPhoneTest, EachDeviceHasAnIdentityOfItsOwnThatStays)
{
    const auto id = LocalDevice(folder.File("a")).UniqueId();
    EXPECT_EQ(LocalDevice(folder.File("a")).UniqueId(), id);
    EXPECT_NE(LocalDevice(folder.File("b")).UniqueId(), id);

    struct stat status{};
    stat(folder.File("a/identity").c_str(), &status);
    EXPECT_EQ(status.st_mode & 0777, 0600U) << "it is as good as a password";
}

TEST_F(LocalPhoneTest, ADamagedIdentityIsNoNewPlayer)
{
    Platform::WriteFile(folder.File("identity"), "12345");
    EXPECT_ANY_THROW(LocalDevice(folder.File("")).UniqueId());
    EXPECT_THAT(log.Texts(Platform::Log::Level::Error), ElementsAre(HasSubstr("identity")));
    EXPECT_EQ(Platform::ReadFile(folder.File("identity")), "12345");
}

TEST_F(LocalPhoneTest, AnIdentityOutlivesDamage)
{
    const auto id = LocalDevice(folder.File("")).UniqueId();
    for (const char* file : {"identity", "identity copy"})
    {
        Platform::WriteFile(folder.File(file), std::string(32, '\0'));
        EXPECT_EQ(LocalDevice(folder.File("")).UniqueId(), id) << file;
        std::filesystem::remove(folder.File(file));
        EXPECT_EQ(LocalDevice(folder.File("")).UniqueId(), id) << file;
    }
}

TEST_F(LocalPhoneTest, AllDevicesOfAFolderShareTheirLogins)
{
    LocalSocialLogin first(folder.File(""));
    LocalSocialLogin second(folder.File(""));
    EXPECT_TRUE(first.LogIn({}).Result()->error.empty());
    EXPECT_TRUE(second.LogIn({}).Result()->error.empty());
    EXPECT_FALSE(first.AccessToken().empty());
    EXPECT_EQ(first.AccessToken(), second.AccessToken());

    LocalGameServices services(folder.File(""));
    services.Authenticate();
    EXPECT_TRUE(services.IsAuthenticated());
    EXPECT_NE(services.LoadServerCredentials().Result().serverAuthCode, first.AccessToken());
}

TEST_F(LocalPhoneTest, NotificationsComeAtTheirTime)
{
    using std::chrono::seconds;
    Platform::FrameLoop frames;
    const auto start = std::chrono::sys_days(std::chrono::January / 1 / 2026);
    frames.SetUtcNow(start);
    const auto preferences = Platform::OpenPreferences("");
    bool hasDesktop = false;
    std::vector<std::string> shown;
    LocalNotifications notifications(frames, *preferences, [&](const Notification& notification) {
        shown.push_back(notification.title);
        return hasDesktop;
    });
    EXPECT_EQ(notifications.Permission(), NotificationPermission::NotRequested);
    EXPECT_EQ(notifications.RequestPermission({}).Result(), NotificationPermission::Allowed);
    EXPECT_EQ(notifications.Permission(), NotificationPermission::Allowed);

    notifications.Schedule({.id = 1, .title = "late", .text = "", .time = start + seconds(8)});
    notifications.Schedule({.id = 2, .title = "cancelled", .text = "", .time = start + seconds(1)});
    notifications.Schedule({.id = 3, .title = "replaced", .text = "", .time = start + seconds(1)});
    notifications.Schedule({.id = 3, .title = "early", .text = "bird", .time = start + seconds(2)});
    notifications.Cancel(2);
    frames.Step(1.5);
    EXPECT_THAT(shown, ElementsAre());
    frames.Step(1);
    EXPECT_THAT(shown, ElementsAre("early"));
    EXPECT_THAT(log.Texts(Platform::Log::Level::Info), ElementsAre("Notification: early bird"));
    hasDesktop = true;
    frames.Step(10);
    frames.Step(10);
    EXPECT_THAT(shown, ElementsAre("early", "late"));
    EXPECT_EQ(log.entries.size(), 1U);
}

} // namespace
} // namespace ZUB
