#include "flow/battle/MatchInterruptions.h"

#include "battle/online/GameClient.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/MessageModel.h"
#include "platform/base/Log.h"
#include "platform/container/Scope.h"

namespace ZUB
{

using Platform::Task;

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
        container.Resolve<IMessageModel>()->NewMessage(Messages::GameServerLost);
    }
    co_return NavigationCommand::Back();
}

} // namespace ZUB
