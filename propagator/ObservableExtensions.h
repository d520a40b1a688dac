#pragma once

#include "platform/reactive/CompositeDisposable.h"
#include "platform/reactive/ReactiveProperty.h"
#include "platform/reactive/StreamOperators.h"
#include "propagator/ConstantValue.h"
#include "propagator/IsAbsent.h"
#include "propagator/NodeGroupComposer.h"

#include <memory>
#include <type_traits>

// Functions that make a property with the latest value of a stream, such as an IValue, without a graph node. The
// composer's group owns the property. Until the first value arrives, the property holds T().
namespace Propagator
{

template <typename T>
using ReadOnlyProperty = std::shared_ptr<Platform::ReadOnlyReactiveProperty<T>>;

template <typename Stream>
ReadOnlyProperty<typename Stream::ValueType> ToProperty(std::shared_ptr<Stream> observable, NodeGroupComposer& composer)
{
    using Property = Platform::StreamProperty<typename Stream::ValueType>;
    return AddTo(std::make_shared<Property>(std::move(observable)), composer.DisposableObjects());
}

template <typename Stream>
auto WhereNotNull(std::shared_ptr<Stream> observable)
{
    return Platform::Where(std::move(observable), [](const auto& value) { return !IsAbsent(value); });
}

// Ignores null: the property keeps its last value.
template <typename Stream>
auto WhereNotNullToProperty(std::shared_ptr<Stream> observable, NodeGroupComposer& composer)
{
    return ToProperty(WhereNotNull(std::move(observable)), composer);
}

template <typename Stream, typename Selector>
auto SelectToProperty(std::shared_ptr<Stream> observable, NodeGroupComposer& composer, Selector selector)
{
    return ToProperty(Platform::Select(std::move(observable), std::move(selector)), composer);
}

// For null, the property takes the default value, and the selector isn't called.
template <typename Stream, typename Selector, typename T = typename Stream::ValueType>
auto SafeSelectToProperty(
    std::shared_ptr<Stream> observable, NodeGroupComposer& composer, Selector selector,
    std::decay_t<std::invoke_result_t<Selector&, const T&>> defaultValue = {})
{
    return SelectToProperty(std::move(observable), composer, [=](const T& value) {
        return IsAbsent(value) ? defaultValue : selector(value);
    });
}

// Ignores null: the property keeps its last value.
template <typename Stream, typename Selector>
auto SelectFromNotNullToProperty(std::shared_ptr<Stream> observable, NodeGroupComposer& composer, Selector selector)
{
    return SelectToProperty(WhereNotNull(std::move(observable)), composer, std::move(selector));
}

// Switches to the stream that the extractor finds in the latest non-null value.
template <typename Stream, typename Extractor>
auto ExtractFromNotNull(std::shared_ptr<Stream> observable, Extractor extractor)
{
    using T = typename Stream::ValueType;
    using TOut = typename std::decay_t<std::invoke_result_t<Extractor&, const T&>>::element_type::ValueType;
    return Platform::Switch<TOut>(Platform::Select(WhereNotNull(std::move(observable)), [=](const T& value) {
        return std::shared_ptr<Platform::IStream<TOut>>(extractor(value));
    }));
}
template <typename Stream, typename Extractor>
auto ExtractFromNotNullToProperty(std::shared_ptr<Stream> observable, NodeGroupComposer& composer, Extractor extractor)
{
    return ToProperty(ExtractFromNotNull(std::move(observable), std::move(extractor)), composer);
}

// Switches to the stream that the extractor finds in the observable's latest value. While that value is null, the
// property holds TOut().
template <typename Stream, typename Extractor>
auto ExtractToProperty(std::shared_ptr<Stream> observable, NodeGroupComposer& composer, Extractor extractor)
{
    using T = typename Stream::ValueType;
    using TOut = typename std::decay_t<std::invoke_result_t<Extractor&, const T&>>::element_type::ValueType;
    return ToProperty(
        Platform::Switch<TOut>(Platform::Select(
            std::move(observable),
            [=](const T& value) -> std::shared_ptr<Platform::IStream<TOut>> {
                if (IsAbsent(value))
                    return ConstantValue::Create<TOut>();
                return extractor(value);
            })),
        composer);
}

// A stream of bools: whether each value is null.
template <typename Stream>
auto IsNull(std::shared_ptr<Stream> observable)
{
    return Platform::Select(std::move(observable), [](const auto& value) { return IsAbsent(value); });
}
template <typename Stream>
auto IsNotNull(std::shared_ptr<Stream> observable)
{
    return Platform::Select(std::move(observable), [](const auto& value) { return !IsAbsent(value); });
}

} // namespace Propagator
