#pragma once

#include "framework/navigation/NavigationLeafNodes.h"
#include "platform/container/Scope.h"
#include "player/notifications/LocalNotificationsSystemNodeGroup.h"

namespace ZUB
{

class RequestNotificationsPermissionNode final : public NavigationLeafNodeBase
{
public:
    using NavigationLeafNodeBase::NavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand, Platform::Scope& container, Platform::CancellationToken cancellation) override
    {
        co_await container.Resolve<ILocalNotificationsSystemNodeGroup>()->RequestPermissionAsync(cancellation);
        co_return NavigationCommand();
    }
};

} // namespace ZUB
