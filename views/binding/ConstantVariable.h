#pragma once

#include "platform/localization/BindingVariable.h"

#include <utility>

namespace ZUB
{

template <typename T>
class ConstantVariable final : public Platform::IBindingVariable
{
public:
    explicit ConstantVariable(T value) : _value(std::move(value)) {}
    Platform::BindingValue GetSourceValue(const Platform::Placeholder*) override { return _value; }

private:
    T _value;
};

} // namespace ZUB
