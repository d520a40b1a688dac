#include "framework/navigation/NodeMessageHandler.h"

namespace ZUB
{

void CompositeNodeMessageHandlerAsync::Add(std::unique_ptr<INodeMessageHandlerAsync> handler)
{
    for (const auto message : handler->SupportedMessages())
        if (std::ranges::find(_supportedMessages, message) == _supportedMessages.end())
            _supportedMessages.push_back(message);
    _handlers.push_back(std::move(handler));
}

Platform::Task<bool> CompositeNodeMessageHandlerAsync::TryHandleMessageAsync(
    Message message, NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) const
{
    for (const auto& handler : _handlers)
        if (co_await handler->TryHandleMessageAsync(message, environment, cancellation))
            co_return true;
    co_return false;
}

} // namespace ZUB
