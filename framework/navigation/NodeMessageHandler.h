#pragma once

#include "framework/messaging/IMessage.h"
#include "framework/navigation/NodeExecutionEnvironment.h"
#include "platform/async/Task.h"

#include <concepts>
#include <deque>
#include <functional>
#include <memory>
#include <vector>

namespace ZUB
{

// Turns messages into commands for the waiting node.
class CompositeNodeMessageHandlerAsync
{
public:
    // The handler takes (const T&), (const T&, Scope&) or (const T&, Scope&, CancellationToken), where the scope is the
    // waiting node's, and returns a NavigationCommand or a task of one. After a default-constructed command the node
    // goes on waiting. A second handler for the same message type is ignored.
    template <PlainMessage T, typename Handler>
    void Add(Handler handler)
    {
        Add(Platform::TypeId::Of<T>(),
            [handler = std::move(handler)](
                const IMessage& message, Platform::Scope& container, const Platform::CancellationToken& cancellation) {
                const T& content = *message.As<T>();
                if constexpr (std::invocable<const Handler&, const T&>)
                    return ToTask(handler(content));
                else if constexpr (std::invocable<const Handler&, const T&, Platform::Scope&>)
                    return ToTask(handler(content, container));
                else
                    return ToTask(handler(content, container, cancellation));
            });
    }

    // The message types that have a handler, without duplicates.
    const std::vector<Platform::TypeId>& SupportedMessages() const { return _supportedMessages; }

    // False if there is no handler for the message. Otherwise, the handler's command is in the environment.
    Platform::Task<bool> TryHandleMessageAsync(
        std::shared_ptr<const IMessage> message, NodeExecutionEnvironment& environment,
        Platform::CancellationToken cancellation) const;

private:
    using Answer = Platform::Task<NavigationCommand>;
    using Handler = std::function<Answer(const IMessage&, Platform::Scope&, const Platform::CancellationToken&)>;

    static Answer ToTask(NavigationCommand command) { return Answer::FromResult(std::move(command)); }
    static Answer ToTask(Answer answer) { return answer; }

    void Add(Platform::TypeId message, Handler handler);

    std::vector<Platform::TypeId> _supportedMessages;
    std::deque<Handler> _handlers; // parallel to _supportedMessages; a deque, because a suspended handler must not move
};

} // namespace ZUB
