#pragma once

#include "framework/messaging/IMessage.h"
#include "framework/navigation/NodeExecutionEnvironment.h"
#include "platform/async/Task.h"

#include <concepts>
#include <memory>
#include <vector>

namespace ZUB
{

// Turns messages into commands for the node that waits.
class INodeMessageHandlerAsync
{
public:
    using Message = std::shared_ptr<const IMessage>;

    virtual ~INodeMessageHandlerAsync() = default;
    virtual const std::vector<Platform::TypeId>& SupportedMessages() const = 0;
    // False if the message is none of its own. Otherwise the answer is in the environment.
    virtual Platform::Task<bool> TryHandleMessageAsync(
        Message message, NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) const = 0;
};

// Answers a T with a function that takes (const T&), (const T&, Scope&) or (const T&, Scope&, CancellationToken), where
// the scope is that of the waiting node, and that returns a NavigationCommand or a task of one. A default command lets
// the node go on waiting.
template <PlainMessage T, typename Handler>
class NodeMessageHandler final : public INodeMessageHandlerAsync
{
public:
    explicit NodeMessageHandler(Handler handler) : _handler(std::move(handler)) {}

    const std::vector<Platform::TypeId>& SupportedMessages() const override
    {
        static const std::vector messages{Platform::TypeId::Of<T>()};
        return messages;
    }

    Platform::Task<bool> TryHandleMessageAsync(
        Message message, NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation) const override
    {
        const T* content = message->As<T>();
        if (!content)
            co_return false;

        using Answer = decltype(Call(*content, environment.Container(), cancellation));
        if constexpr (std::same_as<Answer, NavigationCommand>)
            environment.Command = Call(*content, environment.Container(), cancellation);
        else
            environment.Command = co_await Call(*content, environment.Container(), cancellation);
        co_return true;
    }

private:
    auto Call(const T& message, Platform::Scope& container, const Platform::CancellationToken& cancellation) const
    {
        if constexpr (std::invocable<const Handler&, const T&>)
            return _handler(message);
        else if constexpr (std::invocable<const Handler&, const T&, Platform::Scope&>)
            return _handler(message, container);
        else
            return _handler(message, container, cancellation);
    }

    Handler _handler;
};

// Asks its handlers in the order of adding, until one takes the message.
class CompositeNodeMessageHandlerAsync final : public INodeMessageHandlerAsync
{
public:
    void Add(std::unique_ptr<INodeMessageHandlerAsync> handler);

    template <PlainMessage T, typename Handler>
    void Add(Handler handler)
    {
        Add(std::make_unique<NodeMessageHandler<T, Handler>>(std::move(handler)));
    }

    const std::vector<Platform::TypeId>& SupportedMessages() const override { return _supportedMessages; }
    Platform::Task<bool> TryHandleMessageAsync(
        Message message, NodeExecutionEnvironment& environment,
        Platform::CancellationToken cancellation) const override;

private:
    std::vector<std::unique_ptr<INodeMessageHandlerAsync>> _handlers;
    std::vector<Platform::TypeId> _supportedMessages; // each once
};

} // namespace ZUB
