#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/reactive/Stream.h"

#include <chrono>
#include <map>
#include <string>

namespace ZUB
{

enum class NotificationPermission
{
    NotRequested,
    Allowed,
    Denied,
};

struct Notification
{
    int id = 0; // replaces a scheduled notification with the same id
    std::string title;
    std::string text;
    std::chrono::system_clock::time_point time; // UTC
    int badge = 0;                              // the number on the game's icon
};

// Local notifications, which the device shows even while the game is in the background.
class INotifications
{
public:
    virtual ~INotifications() = default;

    virtual NotificationPermission Permission() const = 0;
    // Completes with the player's answer.
    virtual Platform::Task<NotificationPermission> RequestPermission(Platform::CancellationToken token) = 0;

    virtual void Schedule(Notification notification) = 0;
    virtual void Cancel(int id) = 0;
    virtual void ClearBadge() = 0;
    virtual Platform::IStream<Notification>& Delivered() = 0;
};

// Push notifications, sent by a server.
class IPushNotifications
{
public:
    using Data = std::map<std::string, std::string>;

    virtual ~IPushNotifications() = default;
    // The device's push token: a secret.
    virtual Platform::Task<std::string> Register() = 0;
    virtual Platform::IStream<Data>& Received() = 0;
};

} // namespace ZUB
