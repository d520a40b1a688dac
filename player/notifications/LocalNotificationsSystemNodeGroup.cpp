#include "player/notifications/LocalNotificationsSystemNodeGroup.h"

#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/IZUBApi.h"
#include "platform/async/When.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/frame/FrameLoop.h"
#include "platform/localization/LocalizedString.h"
#include "player/settings/LocalizationConfig.h"
#include "propagator/NodeGroupComposer.h"
#include "services/Notifications.h"

#include <nlohmann/json.hpp>

namespace ZUB
{
namespace
{

using std::chrono::days;

constexpr int k_firstTrainingId = 1;     // ids 1 to 4, one for each of k_repetitions
constexpr int k_firstBattleRewardId = 5; // ids 5 to 8, one for each of k_repetitions
constexpr int k_firstReturnId = 9;       // ids 9 and 10
constexpr int k_forgottenId = 11;
constexpr days k_repetitions[] = {days(0), days(1), days(3), days(7)};

constexpr int k_fullBattleReward = 1000;

// The badge number on the app's icon: 1, or 2 if both the battle reward and a training wait for the player.
int Badge(bool isMore) { return isMore ? 2 : 1; }

// The badge number of a notification that is shown at `time`. Counts the other event, too, if `otherTime` has passed.
int Badge(DateTime time, const std::optional<DateTime>& otherTime) { return Badge(otherTime && time >= *otherTime); }

} // namespace

LocalNotificationsSystemNodeGroup::LocalNotificationsSystemNodeGroup(
    Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval,
    std::shared_ptr<IObservablePlayerData> player, std::shared_ptr<IObservablePlayerInventory> inventory,
    std::shared_ptr<IObservableLocalizationConfig> language, IZUBEventApi& events, INotifications& notifications,
    IPushNotifications& push, Platform::FrameLoop& frames)
    : ModelBase(nodeGraph, priorityInterval), _player(std::move(player)), _inventory(std::move(inventory)),
      _language(std::move(language)), _events(events), _notifications(notifications), _push(push), _frames(frames),
      _hasPermission(*this, PermissionGranted())
{
    DisposableObjects().Add(push.Received().Subscribe([](const IPushNotifications::Data& data) {
        Platform::Log::Info("Notification received!");
        for (const auto& [key, value] : data)
            Platform::Log::Info("Notification data item: " + key + " - " + value);
    }));
    DisposableObjects().Add(frames.On(Platform::FrameEvent::FocusGained, [this] { OnFocusGained(); }));
    DisposableObjects().Add(frames.On(Platform::FrameEvent::FocusLost, [this] { OnFocusLost(); }));
    if (_hasPermission.Get())
        notifications.ClearBadge();

    Propagator::AutoPriorityProvider provider(priorityInterval);
    Propagator::NodeGroupComposer composer(nodeGraph, provider, DisposableObjects());
    composer.SmartFunctionNode([this](auto& subscriptions) {
        if (!GetValue(subscriptions, _hasPermission.Value()))
            return;
        GetValue(subscriptions, _language->CurrentLocale()); // a new language reschedules the notifications
        const auto& all = _inventory->Trainings();
        _trainings = {};
        for (const auto& id : GetValue(subscriptions, all))
            if (const auto training = GetValue(subscriptions, all, id); training && training->completionTime)
                _trainings.completionTime = training->completionTime;
            else
                _trainings.canStart = true;
        // The reward can be claimed a day before it is fully recharged.
        ScheduleEventNotifications(
            _trainings, GetValue(subscriptions, _player->DailyTrainingFullRechargeTime()) - days(1));
    });
}

bool LocalNotificationsSystemNodeGroup::CanRequestPermission() const
{
    return _notifications.Permission() == NotificationPermission::NotRequested;
}

bool LocalNotificationsSystemNodeGroup::PermissionGranted() const
{
    return _notifications.Permission() == NotificationPermission::Allowed;
}

Platform::Task<> LocalNotificationsSystemNodeGroup::RequestPermissionAsync(Platform::CancellationToken cancellation)
{
    if (!CanRequestPermission())
        co_return;
    const auto permission = co_await _notifications.RequestPermission(cancellation);
    const char* result = permission == NotificationPermission::Allowed ? "Allowed" : "Denied";
    Platform::Log::Info(std::string("Permission result: ") + result);
    _events.WriteEvent("notifications_permission", {{"result", result}});
    co_await RegisterPushNotificationsAsync(std::move(cancellation));
    _hasPermission.Set(PermissionGranted());
    if (_hasPermission.Get())
        _notifications.ClearBadge();
}

Platform::Task<>
LocalNotificationsSystemNodeGroup::RegisterPushNotificationsAsync(Platform::CancellationToken cancellation)
{
    if (!PermissionGranted())
        co_return;
    try
    {
        co_await Platform::Cancellable(_push.Register(), std::move(cancellation)); // returns a secret: don't log it
        Platform::Log::Info("The device is registered for push notifications");
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Error(std::string("Push notifications failed to initialize: ") + failure.what());
    }
}

void LocalNotificationsSystemNodeGroup::ScheduleEventNotifications(
    const Trainings& trainings, DateTime battleRewardTime)
{
    const auto now = _frames.UtcNow();
    const auto schedule = [&](int firstId, DateTime time, const std::optional<DateTime>& otherTime,
                              const std::string& reminder) {
        for (int i = 0; i < 4; i++)
            if (time > now)
                ScheduleNotification(
                    firstId + i, Badge(time + k_repetitions[i], otherTime), reminder, time + k_repetitions[i]);
            else
                _notifications.Cancel(firstId + i);
    };
    schedule(k_firstTrainingId, trainings.completionTime.value_or(DateTime()), battleRewardTime, "reminders.training");
    schedule(
        k_firstBattleRewardId, battleRewardTime,
        trainings.completionTime || !trainings.canStart ? trainings.completionTime : std::optional(now),
        "reminders.battle-reward");
}

void LocalNotificationsSystemNodeGroup::OnFocusGained()
{
    if (!_hasPermission.Get())
        return;
    Platform::Log::Info("Application has focus, clearing badge");
    _notifications.ClearBadge();
}

void LocalNotificationsSystemNodeGroup::OnFocusLost()
{
    if (!_hasPermission.Get())
        return;
    ScheduleForgottenNotifications();
    ScheduleReturnNotifications();
}

void LocalNotificationsSystemNodeGroup::ScheduleForgottenNotifications()
{
    const auto now = _frames.UtcNow();
    const bool isRewardFull = _player->DailyTrainingProgress()->GetSilently() >= k_fullBattleReward;
    const bool isTrainingDone = _trainings.completionTime && *_trainings.completionTime < now;
    const auto schedule = [&](int badge, const char* reminder) {
        ScheduleNotification(k_forgottenId, badge, reminder, now + std::chrono::seconds(2));
    };
    if (isRewardFull || isTrainingDone)
        schedule(Badge(isRewardFull && isTrainingDone), "reminders.forgotten-rewards");
    else if (!_trainings.completionTime && _trainings.canStart)
        schedule(1, "reminders.forgotten-training");
}

void LocalNotificationsSystemNodeGroup::ScheduleReturnNotifications()
{
    const int badge = Badge(_trainings.completionTime || _trainings.canStart);
    for (int i = 0; i < 2; i++)
        ScheduleNotification(k_firstReturnId + i, badge, "reminders.come-back", _frames.UtcNow() + days(14) * (i + 1));
}

void LocalNotificationsSystemNodeGroup::ScheduleNotification(
    int id, int badge, const std::string& reminder, DateTime time)
{
    std::string title = Platform::LocalizedString("Core", reminder + ".title").GetText();
    std::string text = Platform::LocalizedString("Core", reminder).GetText();
    const auto wait = std::chrono::duration_cast<std::chrono::minutes>(time - _frames.UtcNow()).count();
    Platform::Log::Info(Platform::Format(
        "Scheduling notification id: {0}, title: {1}, text: {2}, time: in {3} minutes, badge: {4}", id, title, text,
        wait, badge));
    _notifications.Schedule({id, std::move(title), std::move(text), time, badge});
}

} // namespace ZUB
