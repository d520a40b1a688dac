#pragma once

#include "platform/reactive/CompositeDisposable.h"
#include "platform/reactive/Stream.h"

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

// Operators that make streams of other streams. They subscribe to their source separately for each subscriber.
namespace Platform
{

template <typename T>
class FunctionStream final : public IStream<T>
{
public:
    using Observer = std::function<void(const T&)>;

    explicit FunctionStream(std::function<DisposableHandle(Observer)> subscribe) : _subscribe(std::move(subscribe)) {}

    DisposableHandle Subscribe(Observer observer) override { return _subscribe(std::move(observer)); }

private:
    std::function<DisposableHandle(Observer)> _subscribe;
};

// Maps each value with the selector.
template <typename Stream, typename Selector>
auto Select(std::shared_ptr<Stream> source, Selector selector)
{
    using T = typename Stream::ValueType;
    using TOut = std::decay_t<std::invoke_result_t<Selector&, const T&>>;
    return std::shared_ptr<IStream<TOut>>(
        std::make_shared<FunctionStream<TOut>>([source = std::move(source), selector](auto observer) {
            return source->Subscribe(
                [selector, observer = std::move(observer)](const T& value) { observer(selector(value)); });
        }));
}

// Emits only the values that fulfil the condition.
template <typename Stream, typename Condition>
auto Where(std::shared_ptr<Stream> source, Condition condition)
{
    using T = typename Stream::ValueType;
    return std::shared_ptr<IStream<T>>(
        std::make_shared<FunctionStream<T>>([source = std::move(source), condition](auto observer) {
            return source->Subscribe([condition, observer = std::move(observer)](const T& value) {
                if (condition(value))
                    observer(value);
            });
        }));
}

// Follows the latest inner stream, and unsubscribes from the previous one.
template <typename T>
std::shared_ptr<IStream<T>> Switch(std::shared_ptr<IStream<std::shared_ptr<IStream<T>>>> source)
{
    return std::make_shared<FunctionStream<T>>([source = std::move(source)](auto observer) {
        struct Latest final : IDisposable
        {
            void Dispose() override
            {
                ++number;
                subscription.Dispose();
            }

            DisposableHandle subscription;
            int number = 0;
        };
        auto latest = std::make_shared<Latest>();
        auto all = std::make_shared<CompositeDisposable>();
        all->Add(source->Subscribe([latest, observer = std::move(observer)](const std::shared_ptr<IStream<T>>& stream) {
            latest->Dispose();
            const int number = latest->number;
            auto subscription = stream ? stream->Subscribe(observer) : DisposableHandle();
            // During this call, the observer may have made the source emit the next stream, or have ended the
            // subscription.
            if (latest->number == number)
                latest->subscription = std::move(subscription);
        }));
        all->Add(latest);
        return DisposableHandle(all);
    });
}

} // namespace Platform
