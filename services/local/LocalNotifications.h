#pragma once

#include "platform/reactive/Subject.h"
#include "services/Notifications.h"

#include <functional>
#include <map>

namespace Platform
{
class FrameLoop;
class IPreferences;
} // namespace Platform

namespace ZUB
{

// Shows a notification on the desktop. False if the desktop has no notification service.
bool ShowOnDesktop(const Notification& notification);

// Delivers notifications only while the game runs.
class LocalNotifications final : public INotifications
{
public:
    using Show = std::function<bool(const Notification&)>;

    // Notifications that can't be shown are logged.
    LocalNotifications(Platform::FrameLoop& frames, Platform::IPreferences& preferences, Show show = ShowOnDesktop);

    // The permission is granted as soon as it is requested, and remembered.
    NotificationPermission Permission() const override;
    Platform::Task<NotificationPermission> RequestPermission(Platform::CancellationToken token) override;

    void Schedule(Notification notification) override;
    void Cancel(int id) override { _scheduled.erase(id); }
    void ClearBadge() override {} // desktops have no badges
    Platform::IStream<Notification>& Delivered() override { return _delivered; }

private:
    void DeliverWhatIsDue();

    Platform::FrameLoop& _frames;
    Platform::IPreferences& _preferences;
    Show _show;
    std::map<int, Notification> _scheduled;
    Platform::Subject<Notification> _delivered;
    Platform::DisposableHandle _frameHook;
};

// Never receives anything, because there is no server that sends push notifications.
class LocalPushNotifications final : public IPushNotifications
{
public:
    Platform::Task<std::string> Register() override { return Platform::Task<std::string>::FromResult("local"); }
    Platform::IStream<Data>& Received() override { return _received; }

private:
    Platform::Subject<Data> _received;
};

} // namespace ZUB
