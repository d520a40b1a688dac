#pragma once

#include "propagator/ConstantValue.h"
#include "propagator/IsAbsent.h"
#include "propagator/NodeGroupComposer.h"

#include <memory>
#include <type_traits>

// Values derived from another value. Each is updated in the same pass as its source, and takes two slots of the
// composer's group (see NodeGroupComposer).
namespace Propagator
{

// The result of calling the selector with the current value.
template <typename Value, typename Selector>
auto SelectToValue(const std::shared_ptr<Value>& value, NodeGroupComposer& composer, Selector selector)
{
    using TOut = std::decay_t<std::invoke_result_t<Selector&, typename Value::ValueType>>;
    auto output = composer.ReactiveProperty<TOut>();
    composer.FunctionNode([=] { output->SetValue(selector(value->GetSilently())); }, value);
    return composer.Convert(output);
}

// Like SelectToValue, but keeps the last result while the value is null.
template <typename Value, typename Selector>
auto SelectFromNotNullToValue(const std::shared_ptr<Value>& value, NodeGroupComposer& composer, Selector selector)
{
    using TOut = std::decay_t<std::invoke_result_t<Selector&, typename Value::ValueType>>;
    auto output = composer.ReactiveProperty<TOut>();
    composer.FunctionNode(
        [=] {
            if (auto input = value->GetSilently(); !IsAbsent(input))
                output->SetValue(selector(std::move(input)));
        },
        value);
    return composer.Convert(output);
}

namespace Detail
{

template <typename Value, typename Extractor>
auto ExtractToValue(
    const std::shared_ptr<Value>& value, NodeGroupComposer& composer, Extractor extractor, bool passesOverNull)
{
    using T = typename Value::ValueType;
    using TOut = typename std::decay_t<std::invoke_result_t<Extractor&, const T&>>::element_type::ValueType;
    auto output = composer.ReactiveProperty<TOut>();
    composer.SingleFactoryNode(std::shared_ptr<IValue<T>>(value), [=](NodeGroupComposer& child, const T& outer) {
        if (passesOverNull && IsAbsent(outer))
            return;
        std::shared_ptr<IValue<TOut>> inner = extractor(outer);
        if (!inner)
            inner = ConstantValue::Create<TOut>();
        child.FunctionNode([=] { output->SetValue(inner->GetSilently()); }, inner);
    });
    return composer.Convert(output);
}

} // namespace Detail

// Follows the value that the extractor finds inside the current value; TOut() where it finds none.
template <typename Value, typename Extractor>
auto ExtractToValue(const std::shared_ptr<Value>& value, NodeGroupComposer& composer, Extractor extractor)
{
    return Detail::ExtractToValue(value, composer, std::move(extractor), false);
}

// Like ExtractToValue, but keeps the last content while the outer value is null.
template <typename Value, typename Extractor>
auto ExtractFromNotNullToValue(const std::shared_ptr<Value>& value, NodeGroupComposer& composer, Extractor extractor)
{
    return Detail::ExtractToValue(value, composer, std::move(extractor), true);
}

} // namespace Propagator
