#include "services/local/LocalNotifications.h"

#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/frame/FrameLoop.h"

#include <algorithm>
#include <dbus/dbus.h>
#include <vector>

namespace ZUB
{
namespace
{

constexpr const char* k_permissionKey = "NotificationsAllowed";
constexpr const char* k_service = "org.freedesktop.Notifications";

} // namespace

bool ShowOnDesktop(const Notification& notification)
{
    // A shared connection that belongs to the library: it must not be closed.
    DBusConnection* bus = dbus_bus_get(DBUS_BUS_SESSION, nullptr);
    if (!bus)
        return false;
    dbus_connection_set_exit_on_disconnect(bus, FALSE);
    bool isSent = false;
    if (dbus_bus_name_has_owner(bus, k_service, nullptr))
    {
        DBusMessage* call =
            dbus_message_new_method_call(k_service, "/org/freedesktop/Notifications", k_service, "Notify");
        dbus_message_set_no_reply(call, TRUE);
        const char* game = "ZUB";
        const char* icon = "";
        const char* title = notification.title.c_str();
        const char* text = notification.text.c_str();
        const dbus_uint32_t replaces = 0;
        const dbus_int32_t usualDuration = -1;
        DBusMessageIter arguments;
        DBusMessageIter list;
        dbus_message_iter_init_append(call, &arguments);
        dbus_message_iter_append_basic(&arguments, DBUS_TYPE_STRING, &game);
        dbus_message_iter_append_basic(&arguments, DBUS_TYPE_UINT32, &replaces);
        for (const char** part : {&icon, &title, &text})
            dbus_message_iter_append_basic(&arguments, DBUS_TYPE_STRING, part);
        for (const char* noActionsOrHints : {"s", "{sv}"})
        {
            dbus_message_iter_open_container(&arguments, DBUS_TYPE_ARRAY, noActionsOrHints, &list);
            dbus_message_iter_close_container(&arguments, &list);
        }
        dbus_message_iter_append_basic(&arguments, DBUS_TYPE_INT32, &usualDuration);
        isSent = dbus_connection_send(bus, call, nullptr);
        dbus_connection_flush(bus);
        dbus_message_unref(call);
    }
    dbus_connection_unref(bus);
    return isSent;
}

LocalNotifications::LocalNotifications(Platform::FrameLoop& frames, Platform::IPreferences& preferences, Show show)
    : _frames(frames), _preferences(preferences), _show(std::move(show)),
      _frameHook(frames.On(Platform::FrameEvent::Completions, [this] { DeliverWhatIsDue(); }))
{}

NotificationPermission LocalNotifications::Permission() const
{
    return _preferences.GetInt(k_permissionKey) == 1 ? NotificationPermission::Allowed
                                                     : NotificationPermission::NotRequested;
}

Platform::Task<NotificationPermission> LocalNotifications::RequestPermission(Platform::CancellationToken)
{
    _preferences.SetInt(k_permissionKey, 1);
    return Platform::Task<NotificationPermission>::FromResult(NotificationPermission::Allowed);
}

void LocalNotifications::Schedule(Notification notification)
{
    const int id = notification.id;
    _scheduled.insert_or_assign(id, std::move(notification));
}

void LocalNotifications::DeliverWhatIsDue()
{
    std::vector<Notification> due;
    for (const auto& [id, notification] : _scheduled)
        if (notification.time <= _frames.UtcNow())
            due.push_back(notification);
    std::ranges::stable_sort(due, {}, &Notification::time);
    for (const auto& notification : due)
    {
        _scheduled.erase(notification.id);
        if (!_show || !_show(notification))
            Platform::Log::Info("Notification: " + notification.title + " " + notification.text);
        _delivered.OnNext(notification);
    }
}

} // namespace ZUB
