#pragma once

#include "propagator/IValue.h"

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

namespace Propagator
{

// A view of another value that converts it to another type. It converts at every read, so it suits cheap conversions.
template <typename TFrom, typename TTo>
class ValueConverter final : public IValue<TTo>
{
public:
    using Converter = std::function<TTo(const TFrom&)>;

    ValueConverter(std::shared_ptr<IValue<TFrom>> source, Converter converter)
        : _source(std::move(source)), _converter(std::move(converter))
    {}

    TTo GetSilently() const override { return _converter(_source->GetSilently()); }
    Platform::Notifier* Changes() override { return _source->Changes(); }

    using IValue<TTo>::Subscribe;
    // The subscription keeps working after this object is gone.
    Platform::DisposableHandle Subscribe(std::function<void(const TTo&)> observer) override
    {
        return _source->Subscribe([converter = _converter, observer = std::move(observer)](const TFrom& value) {
            observer(converter(value));
        });
    }

private:
    std::shared_ptr<IValue<TFrom>> _source;
    Converter _converter;
};

template <typename Value, typename Converter>
auto Convert(std::shared_ptr<Value> source, Converter converter)
{
    using TFrom = typename Value::ValueType;
    using TTo = std::decay_t<std::invoke_result_t<Converter, const TFrom&>>;
    return std::shared_ptr<IValue<TTo>>(
        std::make_shared<ValueConverter<TFrom, TTo>>(std::move(source), std::move(converter)));
}

} // namespace Propagator
