// Waiting for messages.
#pragma once

#include "framework/messaging/IMessageBusSubscriber.h"
#include "platform/async/CompletionSource.h"
#include "platform/reactive/CompositeDisposable.h"

#include <memory>
#include <vector>

namespace ZUB
{

// Waits for the first result of several subscriptions, then ends them all. The function subscribe(const
// CompletionSource<T>& first, CompositeDisposable& subscriptions) adds the subscriptions, whose handlers set the result
// on `first`.
template <typename T, typename Subscribe>
Platform::Task<T> WaitForFirst(Subscribe subscribe, Platform::CancellationToken cancellation)
{
    cancellation.ThrowIfCancellationRequested();

    Platform::CompositeDisposable subscriptions;
    Platform::CancellationRegistration registration;
    // Only the subscriptions and the cancellation callback own the source, so that this coroutine is destroyed once
    // nothing can resume it any more.
    const auto task = [&] {
        const Platform::CompletionSource<T> first;
        registration = cancellation.Register([first] { first.TrySetCancelled(); });
        subscribe(first, subscriptions);
        return first.GetTask();
    }();
    cancellation = {};
    co_return co_await task;
}

// Waits for the next message of any of these types.
Platform::Task<std::shared_ptr<const IMessage>> WaitForMessage(
    IMessageBusSubscriber& bus, std::vector<Platform::TypeId> messageTypes, Platform::CancellationToken cancellation);

template <PlainMessage... Messages>
Platform::Task<std::shared_ptr<const IMessage>>
WaitForMessage(IMessageBusSubscriber& bus, Platform::CancellationToken cancellation)
{
    return WaitForMessage(bus, {Platform::TypeId::Of<Messages>()...}, std::move(cancellation));
}

template <PlainMessage T>
Platform::Task<> WaitForSimpleMessage(IMessageBusSubscriber& bus, Platform::CancellationToken cancellation)
{
    return WaitForFirst<void>(
        [&bus](const auto& first, auto& subscriptions) {
            subscriptions.Add(bus.Subscribe<T>([first](const T&) { first.TrySetResult(); }));
        },
        std::move(cancellation));
}

struct MessageCancellation
{
    Platform::CancellationToken token;
    Platform::DisposableHandle subscription;
};

// A linked cancellation token: cancelled with the given token, or by a T message while the returned subscription is
// alive.
template <PlainMessage T>
MessageCancellation
WrapWithMessageCancellation(IMessageBusSubscriber& bus, const Platform::CancellationToken& cancellation)
{
    cancellation.ThrowIfCancellationRequested();
    const Platform::CancellationSource linked(cancellation);
    return {linked.Token(), bus.Subscribe<T>([linked](const T&) { linked.Cancel(); })};
}

} // namespace ZUB
