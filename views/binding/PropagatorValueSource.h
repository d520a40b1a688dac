#pragma once

#include "platform/reactive/DisposableHandle.h"
#include "propagator/NodeGroupComposer.h"
#include "views/binding/PropagatorGroupSource.h"

#include <functional>
#include <memory>
#include <optional>
#include <utility>

namespace ZUB
{

// Composes a variable's value from the models in the view's data scope.
template <typename T>
using ValueFactory = std::function<std::shared_ptr<Propagator::IValue<T>>(
    Propagator::NodeGroupComposer& composer, const DataScope& context)>;

// A variable that follows a value of the reactive graph. It has its initial value until the view is first shown, and
// keeps its last value while the view is hidden. T is a number, a text, an optional text, a colour or a time.
template <typename T>
class PropagatorValueSource final : public Platform::IBindingValueChanged,
                                    public IInjectDataNode,
                                    public Platform::IDisposable
{
public:
    explicit PropagatorValueSource(ValueFactory<T> factory, T initialValue = T())
        : _factory(std::move(factory)), _value(std::move(initialValue))
    {}

    Platform::Notifier& ValueChanged() override { return _valueChanged; }
    Platform::BindingValue GetSourceValue(const Platform::Placeholder*) override
    {
        if constexpr (requires { _value.has_value(); })
            return _value ? Platform::BindingValue(*_value) : Platform::BindingValue();
        else
            return _value;
    }

    void Inject(DataNode& dynamicNode) override
    {
        _request.Dispose();
        _request = dynamicNode.RequestInstance(
            [this](Propagator::NodeGroupComposer& composer, const DataScope& context) { Compose(composer, context); });
    }
    void Dispose() override { _request.Dispose(); }

private:
    void Compose(Propagator::NodeGroupComposer& composer, const DataScope& context)
    {
        const auto value = _factory(composer, context);
        composer.FunctionNode(
            [this, value] { // `this` stays valid, because destroying _request disposes the node
                _value = value->GetSilently();
                _valueChanged.Notify();
            },
            value);
    }

    ValueFactory<T> _factory;
    T _value;
    Platform::Notifier _valueChanged;
    Platform::DisposableHandle _request;
};

// Like PropagatorValueSource, for values that are variables themselves, such as localised strings. Also notifies when
// such a value changes internally.
template <typename TVariable>
class PropagatorVariableValueSource final : public Platform::IBindingValueChanged,
                                            public IInjectDataNode,
                                            public Platform::IDisposable
{
public:
    using Value = std::shared_ptr<TVariable>;

    explicit PropagatorVariableValueSource(ValueFactory<Value> factory, Value initialValue = nullptr)
        : _factory(std::move(factory)), _value(std::move(initialValue))
    {}

    Platform::Notifier& ValueChanged() override { return _valueChanged; }
    Platform::BindingValue GetSourceValue(const Platform::Placeholder* selector) override
    {
        return _value ? _value->GetSourceValue(selector) : Platform::BindingValue();
    }

    void Inject(DataNode& dynamicNode) override
    {
        _request.Dispose();
        _request = dynamicNode.RequestInstance(
            [this](Propagator::NodeGroupComposer& composer, const DataScope& context) { Compose(composer, context); });
    }
    void Dispose() override { _request.Dispose(); }

private:
    void Compose(Propagator::NodeGroupComposer& composer, const DataScope& context)
    {
        composer.SingleFactoryNode(
            _factory(composer, context), [this](Propagator::NodeGroupComposer& child, const Value& value) {
                _value = value;
                if (auto* changing = dynamic_cast<Platform::IBindingValueChanged*>(value.get()))
                    child.DisposableObjects().Add(
                        changing->ValueChanged().Subscribe([this] { _valueChanged.Notify(); }));
                _valueChanged.Notify();
            });
    }

    ValueFactory<Value> _factory;
    Value _value;
    Platform::Notifier _valueChanged;
    Platform::DisposableHandle _request;
};

} // namespace ZUB
