#pragma once

#include "metagame/BackendTexts.h"
#include "platform/async/Task.h"
#include "propagator/ModelBase.h"

#include <optional>
#include <string>

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

class INotifications;
class IObservableLocalizationConfig;
class IObservablePlayerData;
class IObservablePlayerInventory;
class IPushNotifications;
class IZUBEventApi;

class ILocalNotificationsSystemNodeGroup
{
public:
    virtual ~ILocalNotificationsSystemNodeGroup() = default;
    // True until the player has answered the permission dialog once.
    virtual bool CanRequestPermission() const = 0;
    virtual bool PermissionGranted() const = 0;
    virtual Platform::Task<> RequestPermissionAsync(Platform::CancellationToken cancellation) = 0;
    // Does nothing without the permission. A failure is logged.
    virtual Platform::Task<> RegisterPushNotificationsAsync(Platform::CancellationToken cancellation) = 0;
};

// Reminds players of finished trainings and the battle reward, and asks them to come back after they have left. Without
// permission it neither schedules nor cancels anything.
class LocalNotificationsSystemNodeGroup final : public Propagator::ModelBase, public ILocalNotificationsSystemNodeGroup
{
public:
    using Dependencies = Platform::Inject<
        Propagator::NodeGraph, Propagator::PriorityInterval, IObservablePlayerData, IObservablePlayerInventory,
        IObservableLocalizationConfig, IZUBEventApi, INotifications, IPushNotifications, Platform::FrameLoop>;
    LocalNotificationsSystemNodeGroup(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval,
        std::shared_ptr<IObservablePlayerData> player, std::shared_ptr<IObservablePlayerInventory> inventory,
        std::shared_ptr<IObservableLocalizationConfig> language, IZUBEventApi& events, INotifications& notifications,
        IPushNotifications& push, Platform::FrameLoop& frames);

    bool CanRequestPermission() const override;
    bool PermissionGranted() const override;
    Platform::Task<> RequestPermissionAsync(Platform::CancellationToken cancellation) override;
    Platform::Task<> RegisterPushNotificationsAsync(Platform::CancellationToken cancellation) override;

private:
    struct Trainings
    {
        std::optional<DateTime> completionTime; // the end of the training that was started; it may be in the past
        bool canStart = false;                  // whether there is an idle training
    };

    void ScheduleEventNotifications(const Trainings& trainings, DateTime battleRewardTime);
    void ScheduleForgottenNotifications();
    void ScheduleReturnNotifications();
    // `reminder` is the text's key in the localization table "Core"; the title's key adds ".title".
    void ScheduleNotification(int id, int badge, const std::string& reminder, DateTime time);
    void OnFocusGained();
    void OnFocusLost();

    std::shared_ptr<IObservablePlayerData> _player;
    std::shared_ptr<IObservablePlayerInventory> _inventory;
    std::shared_ptr<IObservableLocalizationConfig> _language;
    IZUBEventApi& _events;
    INotifications& _notifications;
    IPushNotifications& _push;
    Platform::FrameLoop& _frames;
    Field<bool> _hasPermission;
    Trainings _trainings;
};

} // namespace ZUB
