#include "framework/navigation/NodeMessageHandler.h"

namespace ZUB
{

void CompositeNodeMessageHandlerAsync::Add(Platform::TypeId message, Handler handler)
{
    if (std::ranges::find(_supportedMessages, message) != _supportedMessages.end())
        return;
    _supportedMessages.push_back(message);
    _handlers.push_back(std::move(handler));
}

Platform::Task<bool> CompositeNodeMessageHandlerAsync::TryHandleMessageAsync(
    std::shared_ptr<const IMessage> message, NodeExecutionEnvironment& environment,
    Platform::CancellationToken cancellation) const
{
    const auto found = std::ranges::find(_supportedMessages, message->Type());
    if (found == _supportedMessages.end())
        co_return false;
    const auto& handle = _handlers[found - _supportedMessages.begin()];
    environment.command = co_await handle(*message, environment.Container(), cancellation);
    co_return true;
}

} // namespace ZUB
