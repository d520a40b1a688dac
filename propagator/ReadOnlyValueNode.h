#pragma once

#include "platform/base/Text.h"
#include "platform/base/TypeName.h"
#include "platform/reactive/Pool.h"
#include "platform/reactive/ReactiveProperty.h"
#include "propagator/IValue.h"
#include "propagator/Node.h"

#include <memory>
#include <optional>
#include <string>

namespace Propagator
{

// Publishes a property to the graph: a write can be read at once, but readers are notified in the next pass, once for
// all writes before it.
template <typename T>
class ReadOnlyValueNode : public Node, public IValue<T>
{
public:
    using Source = std::shared_ptr<Platform::ReadOnlyReactiveProperty<T>>;

    ReadOnlyValueNode(Propagator::NodeGraph& nodeGraph, Source source)
        : ReadOnlyValueNode(nodeGraph, std::move(source), false)
    {}

    T GetSilently() const override { return _source->Value(); }
    Platform::Notifier* Changes() override { return &_changes; }

    void Update() override { _changes.Notify(); }

    // The value can still be read after disposal.
    void Dispose() override
    {
        _observation.Stop();
        _changes.DropObservers();
        Node::Dispose();
    }

    std::string ToString() const
    {
        std::string text;
        if constexpr (requires { Platform::Format("", _source->Value()); })
            text = Platform::Format("{0}", _source->Value());
        return Platform::Format(
            "{0}<{1}>: {2}", IsDelayed() ? "ValueDelayedNode" : "ReadOnlyValueNode", Platform::TypeName<T>(), text);
    }

protected:
    ReadOnlyValueNode(Propagator::NodeGraph& nodeGraph, Source source, bool isDelayed)
        : Node(nodeGraph, isDelayed), _source(std::move(source)), _observation(_source->Changes(), *this)
    {}

private:
    Source _source;
    Platform::Observation _observation;
    Platform::Notifier _changes;
};

// If the property is written during a pass, readers are notified only at the start of the next pass.
template <typename T>
class ReadOnlyValueDelayedNode final : public ReadOnlyValueNode<T>
{
public:
    ReadOnlyValueDelayedNode(Propagator::NodeGraph& nodeGraph, typename ReadOnlyValueNode<T>::Source source)
        : ReadOnlyValueNode<T>(nodeGraph, std::move(source), true)
    {}
};

// Makes properties and the nodes that publish them. Instantiated explicitly for the most common types, because they
// would otherwise take most of the compile time of models and screens.
template <typename T>
struct ValueMaker
{
    static std::shared_ptr<Platform::ReactiveProperty<T>> MakeProperty(T value);
    static std::shared_ptr<ReadOnlyValueNode<T>>
    MakeNode(NodeGraph& nodeGraph, typename ReadOnlyValueNode<T>::Source source);
};

template <typename T>
std::shared_ptr<Platform::ReactiveProperty<T>> ValueMaker<T>::MakeProperty(T value)
{
    return Platform::MakePooled<Platform::ReactiveProperty<T>>(std::move(value));
}
template <typename T>
std::shared_ptr<ReadOnlyValueNode<T>>
ValueMaker<T>::MakeNode(NodeGraph& nodeGraph, typename ReadOnlyValueNode<T>::Source source)
{
    return Platform::MakePooled<ReadOnlyValueNode<T>>(nodeGraph, std::move(source));
}

extern template struct ValueMaker<bool>;
extern template struct ValueMaker<int>;
extern template struct ValueMaker<float>;
extern template struct ValueMaker<std::string>;
extern template struct ValueMaker<std::optional<std::string>>;

} // namespace Propagator
