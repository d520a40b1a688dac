#include "flow/battle/MatchInterruptions.h"

#include "battle/online/GameClient.h"
#include "battle/runtime/FriendlyMatchModel.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/FriendChallenges.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/IZUBApi.h"
#include "platform/base/Log.h"
#include "platform/container/Scope.h"
#include "platform/frame/FrameLoop.h"

namespace ZUB
{

using Platform::Task;

namespace
{

Task<>
ShowToastLater(std::shared_ptr<Platform::FrameLoop> frames, std::weak_ptr<IMessageModel> messages, Messages message)
{
    constexpr double k_menuDelay = 1; // seconds until the menu is open
    co_await frames->Delay(k_menuDelay, {});
    if (const auto model = messages.lock())
        model->NewMessage(message);
}

Task<NavigationCommand> UnlessOpponentBacksOut(Task<NavigationCommand> step, std::shared_ptr<NextOpponent> next)
{
    try
    {
        co_return co_await step;
    }
    catch (const GameServerLost& lost)
    {
        Platform::Log::Info(lost.what());
    }
    co_return next->commandFactory();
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

Task<NavigationCommand> UnlessPlayerCallsOff(
    Platform::Scope& container, Platform::CancellationToken cancellation, NavigationCommandFactory cancelCommandFactory,
    std::function<Task<NavigationCommand>(Platform::CancellationToken)> step)
{
    return UnlessPlayerCancels(
        container, std::move(cancellation),
        [&container, cancelCommandFactory = std::move(cancelCommandFactory)] {
            if (const auto match = container.TryResolve<IFriendlyMatchModel>())
                container.Resolve<IFriendsSystemNodeGroup>()->CancelChallenge(match->GetFriendId());
            return cancelCommandFactory();
        },
        std::move(step));
}

Task<NavigationCommand> UnlessServerIsLost(Platform::Scope& container, Task<NavigationCommand> step, Messages message)
{
    try
    {
        co_return co_await step;
    }
    catch (const GameServerLost& lost)
    {
        Platform::Log::Warning(lost.what());
        ShowToastInMenu(container, message);
        if (const auto api = container.TryResolve<IZUBAppApi>())
            api->ReloadPlayer();
    }
    co_return NavigationCommand::Back();
}

Task<NavigationCommand> UnlessFriendCallsOff(
    Platform::Scope& container, Platform::CancellationToken cancellation,
    std::function<Task<NavigationCommand>(Platform::CancellationToken)> step)
{
    const auto match = container.TryResolve<IFriendlyMatchModel>();
    if (!match)
        co_return co_await step(cancellation);
    const Platform::CancellationSource calledOff(cancellation);
    const auto subscription = container.Resolve<IFriendsSystemNodeGroup>()->SubscribeToFriendMessage(
        [calledOff, friendId = match->GetFriendId()](const std::string& senderId, const FriendMessage& message) {
            if (senderId == friendId && Says(message, FriendChallengeMessageIds::CancelChallengeMessage))
                calledOff.Cancel();
        });
    try
    {
        co_return co_await step(calledOff.Token());
    }
    catch (const Platform::OperationCancelled&)
    {
        if (cancellation.IsCancellationRequested())
            throw;
    }
    ShowToastInMenu(container, Messages::FriendDidNotCome);
    co_return NavigationCommand::Back();
}

Task<NavigationCommand> UnlessOpponentIsMissing(
    Platform::Scope& container, Platform::CancellationToken cancellation,
    std::function<Task<NavigationCommand>(Platform::CancellationToken)> step)
{
    if (auto next = container.TryResolve<NextOpponent>())
        return UnlessOpponentBacksOut(step(std::move(cancellation)), std::move(next));
    const bool isFriendly = container.TryResolve<IFriendlyMatchModel>() != nullptr;
    return UnlessFriendCallsOff(
        container, std::move(cancellation),
        [&container, isFriendly, step = std::move(step)](Platform::CancellationToken token) {
            return UnlessServerIsLost(
                container, step(std::move(token)), isFriendly ? Messages::FriendDidNotCome : Messages::GameServerLost);
        });
}

void ShowToastInMenu(Platform::Scope& container, Messages message)
{
    ShowToastLater(container.Resolve<Platform::FrameLoop>(), container.Resolve<IMessageModel>(), message).Forget();
}

} // namespace ZUB
