#include "flow/battle/MatchInterruptions.h"

#include "battle/online/GameClient.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "platform/base/Log.h"
#include "platform/container/Scope.h"
#include "platform/frame/FrameLoop.h"

namespace ZUB
{

using Platform::Task;

namespace
{

Task<> TellLater(std::shared_ptr<Platform::FrameLoop> frames, std::weak_ptr<IMessageModel> messages, Messages message)
{
    constexpr double k_wayBack = 1; // s
    co_await frames->Delay(k_wayBack, {});
    if (const auto model = messages.lock())
        model->NewMessage(message);
}

} // namespace

Task<NavigationCommand> UnlessPlayerCancels(
    Platform::Scope& container, Platform::CancellationToken cancellation, NavigationCommandFactory cancelCommandFactory,
    std::function<Task<NavigationCommand>(Platform::CancellationToken)> step)
{
    const auto cancel =
        WrapWithMessageCancellation<CancelMessage>(*container.Resolve<IMessageBusSubscriber>(), cancellation);
    try
    {
        co_return co_await step(cancel.token);
    }
    catch (const Platform::OperationCancelled&)
    {
        if (cancellation.IsCancellationRequested())
            throw;
    }
    co_return cancelCommandFactory();
}

Task<NavigationCommand> UnlessServerIsLost(Platform::Scope& container, Task<NavigationCommand> step)
{
    try
    {
        co_return co_await step;
    }
    catch (const GameServerLost& lost)
    {
        Platform::Log::Warning(lost.what());
        TellInMenu(container, Messages::GameServerLost);
    }
    co_return NavigationCommand::Back();
}

void TellInMenu(Platform::Scope& container, Messages message)
{
    TellLater(container.Resolve<Platform::FrameLoop>(), container.Resolve<IMessageModel>(), message).Forget();
}

} // namespace ZUB
