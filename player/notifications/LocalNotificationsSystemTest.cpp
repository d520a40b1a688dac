#include "framework/messaging/MessageBus.h"
#include "metagame/IZUBApi.h"
#include "metagame/PlayerData.h"
#include "metagame/PlayerInventory.h"
#include "platform/async/CompletionSource.h"
#include "platform/base/LogCapture.h"
#include "platform/base/Preferences.h"
#include "platform/reactive/Subject.h"
#include "player/notifications/LocalNotificationsSystemNodeGroup.h"
#include "player/settings/LocalizationConfig.h"
#include "propagator/TestGraph.h"
#include "services/BackendRecords.h"
#include "services/Notifications.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

namespace ZUB
{
namespace
{

using std::chrono::days;
using std::chrono::hours;
using testing::ElementsAre;

struct Phone final : INotifications, IPushNotifications, IZUBEventApi
{
    NotificationPermission Permission() const override { return permission; }
    Platform::Task<NotificationPermission> RequestPermission(Platform::CancellationToken) override
    {
        permission = answer;
        return Platform::Task<NotificationPermission>::FromResult(answer);
    }
    void Schedule(Notification notification) override { scheduled[notification.id] = notification; }
    void Cancel(int id) override { scheduled.erase(id); }
    void ClearBadge() override { clearedBadges++; }
    Platform::IStream<Notification>& Delivered() override { return delivered; }
    Platform::Task<std::string> Register() override
    {
        registrations++;
        return isRegistering ? registration.GetTask() : Platform::Task<std::string>::FromResult("secret");
    }
    Platform::IStream<Data>& Received() override { return received; }
    void WriteEvent(const std::string& name, const EventData& data) override { events.push_back(name + data.dump()); }

    // The badge numbers of notifications `first` to `last`; "-" for unscheduled ones.
    std::string Badges(int first, int last) const
    {
        std::string badges;
        for (int id = first; id <= last; id++)
            badges += scheduled.contains(id) ? std::to_string(scheduled.at(id).badge) : "-";
        return badges;
    }

    NotificationPermission permission = NotificationPermission::Allowed;
    NotificationPermission answer = NotificationPermission::Allowed;
    std::map<int, Notification> scheduled;
    int clearedBadges = 0;
    int registrations = 0;
    bool isRegistering = false;
    Platform::CompletionSource<std::string> registration;
    std::vector<std::string> events;
    Platform::Subject<Notification> delivered;
    Platform::Subject<Data> received;
};

class LocalNotificationsSystemTest : public testing::Test
{
protected:
    LocalNotificationsSystemTest()
    {
        frames.SetUtcNow(now);
        player->UpdateDailyTrainingProgress(std::nullopt, 0);
    }

    LocalNotificationsSystemNodeGroup& Start()
    {
        system = std::make_shared<LocalNotificationsSystemNodeGroup>(
            graph.graph, Propagator::PriorityInterval(1500, 9000), player, inventory, language, phone, phone, phone,
            frames);
        graph.Pass();
        return *system;
    }
    // Gives the player a training for each time; nullopt stands for an idle training.
    void SetTrainings(const std::vector<std::optional<DateTime>>& completionTimes)
    {
        std::vector<ItemInstance> items;
        for (std::size_t i = 0; i < completionTimes.size(); i++)
            items.push_back({.itemClass = "Training", .itemId = "TrainingShort", .itemInstanceId = std::to_string(i)});
        inventory->LoadInventory(items);
        for (std::size_t i = 0; i < completionTimes.size(); i++)
            inventory->UpdateTrainingData(std::to_string(i), completionTimes[i], std::nullopt);
    }
    void SetBattleReward(DateTime time, int progress = 0)
    {
        const auto full = std::chrono::floor<std::chrono::seconds>(time + days(1));
        const auto day = std::chrono::floor<days>(full);
        const std::chrono::year_month_day date(day);
        const std::chrono::hh_mm_ss clock(full - day);
        player->UpdateDailyTrainingProgress(
            Platform::Format(
                "{0:D4}-{1:D2}-{2:D2}T{3:D2}:{4:D2}:{5:D2}Z", int(date.year()), unsigned(date.month()),
                unsigned(date.day()), clock.hours().count(), clock.minutes().count(), clock.seconds().count()),
            progress);
    }
    void LeaveAndReturn()
    {
        frames.SetFocused(false);
        frames.SetFocused(true);
    }

    const DateTime now = std::chrono::sys_days(std::chrono::January / 1 / 2026) + hours(10);
    Platform::Log::Capture log;
    Platform::FrameLoop frames;
    Propagator::TestGraph graph;
    std::shared_ptr<PlayerData> player =
        std::make_shared<PlayerData>(graph.graph, Propagator::PriorityInterval(0, 1000), frames);
    std::shared_ptr<PlayerInventory> inventory =
        std::make_shared<PlayerInventory>(graph.graph, Propagator::PriorityInterval(0, 1000));
    std::unique_ptr<Platform::IPreferences> preferences = Platform::OpenPreferences("");
    Platform::Localization localization{*preferences};
    MessageBus bus;
    std::shared_ptr<LocalizationConfig> language =
        std::make_shared<LocalizationConfig>(graph.graph, Propagator::PriorityInterval(0, 1000), bus, localization);
    Phone phone;
    std::shared_ptr<LocalNotificationsSystemNodeGroup> system;
};

TEST_F(LocalNotificationsSystemTest, BadgesCountWhatWaitsByThen)
{
    SetTrainings({now + hours(2)});
    SetBattleReward(now + hours(1));
    Start();
    EXPECT_EQ(phone.Badges(1, 8), "22221222");
    EXPECT_EQ(phone.scheduled[4].time, now + hours(2) + days(7));

    // An idle training adds to the badge, but has no reminders of its own.
    SetTrainings({std::nullopt});
    graph.Pass();
    EXPECT_EQ(phone.Badges(1, 8), "----2222");
    SetTrainings({now + hours(2), now + hours(5)});
    SetBattleReward(now - hours(1));
    graph.Pass();
    EXPECT_EQ(phone.Badges(1, 8), "2222----");
    EXPECT_EQ(phone.scheduled[1].time, now + hours(5));

    EXPECT_EQ(phone.scheduled[1].title, "Training Complete");
    language->SetLocale("de");
    graph.Pass();
    EXPECT_EQ(phone.scheduled[1].title, "Training fertig");
}

TEST_F(LocalNotificationsSystemTest, ThoseWhoLeaveAreCalledBack)
{
    SetTrainings({now - hours(1)});
    SetBattleReward(now, 1000);
    Start();
    LeaveAndReturn();
    EXPECT_EQ(phone.Badges(9, 11), "222");
    EXPECT_EQ(phone.scheduled[11].text, "You have forgotten to collect your rewards!");
    EXPECT_EQ(phone.scheduled[10].time, now + days(28));

    phone.scheduled.clear();
    SetTrainings({now + hours(1)});
    SetBattleReward(now, 999);
    graph.Pass();
    LeaveAndReturn();
    EXPECT_EQ(phone.Badges(9, 11), "22-");

    SetTrainings({std::nullopt});
    graph.Pass();
    LeaveAndReturn();
    EXPECT_EQ(phone.scheduled[11].text, "You left without starting a new training!");

    phone.scheduled.clear();
    SetTrainings({});
    graph.Pass();
    LeaveAndReturn();
    EXPECT_EQ(phone.Badges(9, 11), "11-");
}

TEST_F(LocalNotificationsSystemTest, NothingHappensBeforeThePlayerAgrees)
{
    phone.permission = NotificationPermission::NotRequested;
    SetTrainings({now + hours(2)});
    SetBattleReward(now + hours(1));
    auto& notifications = Start();
    EXPECT_TRUE(notifications.RegisterPushNotificationsAsync({}).IsCompleted());
    LeaveAndReturn();
    EXPECT_EQ(phone.Badges(1, 11), "-----------");
    EXPECT_EQ(phone.clearedBadges + phone.registrations, 0);

    EXPECT_TRUE(notifications.CanRequestPermission());
    EXPECT_TRUE(notifications.RequestPermissionAsync({}).IsCompleted());
    EXPECT_TRUE(notifications.RequestPermissionAsync({}).IsCompleted()) << "the second time nobody is asked";
    graph.Pass();
    EXPECT_EQ(phone.Badges(1, 8), "22221222");
    EXPECT_THAT(phone.events, ElementsAre(R"(notifications_permission{"result":"Allowed"})"));
    EXPECT_EQ(phone.registrations, 1);
    for (const auto& entry : log.entries)
        EXPECT_EQ(entry.text.find("secret"), std::string::npos);
}

TEST_F(LocalNotificationsSystemTest, ARegistrationMayEndAfterTheGame)
{
    phone.permission = NotificationPermission::NotRequested;
    phone.isRegistering = true;
    const Platform::CancellationSource flow;
    const auto request = Start().RequestPermissionAsync(flow.Token());
    EXPECT_FALSE(request.HasEnded());
    flow.Cancel();
    EXPECT_TRUE(request.IsCancelled()) << "it would go on in a system that has gone";
}

} // namespace
} // namespace ZUB
