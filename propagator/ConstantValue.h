#pragma once

#include "propagator/IValue.h"

#include <memory>
#include <utility>

namespace Propagator
{

// A value that never changes.
template <typename T>
class ConstantValueOf final : public IValue<T>
{
public:
    explicit ConstantValueOf(T value) : _value(std::move(value)) {}

    T GetSilently() const override { return _value; }
    Platform::Notifier* Changes() override { return nullptr; }

private:
    T _value;
};

namespace ConstantValue
{

template <typename T>
std::shared_ptr<IValue<T>> Create(T value)
{
    return std::make_shared<ConstantValueOf<T>>(std::move(value));
}

// The constant T(). All calls share one object.
template <typename T>
const std::shared_ptr<IValue<T>>& Create()
{
    static const auto shared = Create(T());
    return shared;
}

const std::shared_ptr<IValue<bool>>& True();
const std::shared_ptr<IValue<bool>>& False();

} // namespace ConstantValue
} // namespace Propagator
