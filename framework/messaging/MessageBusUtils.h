// Waiting for messages.
#pragma once

#include "framework/messaging/IMessageBusSubscriber.h"
#include "platform/async/CompletionSource.h"
#include "platform/reactive/CompositeDisposable.h"

#include <memory>
#include <vector>

namespace ZUB
{

// Ends with what one of the subscriptions hands to the source first, and releases them all. To be called with
// subscribe(const CompletionSource<T>& first, CompositeDisposable& subscriptions).
template <typename T, typename Subscribe>
Platform::Task<T> WaitForFirst(Subscribe subscribe, Platform::CancellationToken cancellation)
{
    cancellation.ThrowIfCancellationRequested();

    Platform::CompositeDisposable subscriptions;
    Platform::CancellationRegistration registration;
    // Only those who can end the wait keep the source: when they are gone, so is this coroutine.
    const auto task = [&] {
        const Platform::CompletionSource<T> first;
        registration = cancellation.Register([first] { first.TrySetCancelled(); });
        subscribe(first, subscriptions);
        return first.GetTask();
    }();
    cancellation = {};
    co_return co_await task;
}

// The first message of any of these types. What is published before the wait begins doesn't count.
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

// A token that is cancelled with the given one, and by the first T as long as the result lives.
template <PlainMessage T>
MessageCancellation
WrapWithMessageCancellation(IMessageBusSubscriber& bus, const Platform::CancellationToken& cancellation)
{
    cancellation.ThrowIfCancellationRequested();
    const Platform::CancellationSource linked(cancellation);
    return {linked.Token(), bus.Subscribe<T>([linked](const T&) { linked.Cancel(); })};
}

} // namespace ZUB
