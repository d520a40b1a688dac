#pragma once

#include "platform/reactive/DisposableHandle.h"
#include "platform/reactive/ReactiveDictionary.h"
#include "propagator/IValue.h"
#include "propagator/Node.h"
#include "propagator/SmartObservableSubscriptions.h"

#include <memory>
#include <vector>

namespace Propagator
{

// A reference-counted set: many contributors add entries with AddInput, and one consumer reads them as a list. An entry
// exists until all of its handles are disposed.
template <typename T>
class ReactiveMultiInput : public Platform::ReactiveDictionary<T, int>
{};

// A ReactiveMultiInput whose entries are IValues: the consumer's list holds their current contents.
template <typename T>
class ReactiveMultiInputValue : public Platform::ReactiveDictionary<std::shared_ptr<IValue<T>>, int>
{};

// Adds an entry, or a reference to an existing one. Disposing the returned handle releases it again.
template <typename Set>
Platform::DisposableHandle AddInput(const std::shared_ptr<Set>& inputs, typename Set::Key key)
{
    const int* count = inputs->Find(key);
    inputs->Set(key, (count ? *count : 0) + 1);
    return Platform::DisposableHandle([inputs, key = std::move(key)] {
        const int* count = inputs->Find(key);
        if (!count)
            return;
        if (*count == 1)
            inputs->Remove(key);
        else
            inputs->Set(key, *count - 1);
    });
}

// The list of a ReactiveMultiInput's entries. It changes when an entry is added or removed, but not when only its
// reference count changes.
template <typename T>
class MultiInputToListNode final : public Node, public IValue<Platform::SharedList<T>>
{
public:
    MultiInputToListNode(Propagator::NodeGraph& nodeGraph, const std::shared_ptr<ReactiveMultiInput<T>>& inputs)
        : Node(nodeGraph), _value(Platform::MakeSharedList<T>({}))
    {
        _subscription = inputs->ObserveCountChanged().Subscribe([this, &inputs = *inputs](int) {
            _value = Platform::MakeSharedList(inputs.Keys());
            SetDirty();
        });
    }

    Platform::SharedList<T> GetSilently() const override { return _value; }
    Platform::Notifier* Changes() override { return &_changes; }

    void Update() override { _changes.Notify(); }

    void Dispose() override
    {
        _subscription.Dispose();
        _changes.DropObservers();
        Node::Dispose();
    }

private:
    Platform::SharedList<T> _value;
    Platform::DisposableHandle _subscription;
    Platform::Notifier _changes;
};

// The list of what the entries of a ReactiveMultiInputValue currently hold.
template <typename T>
class MultiValueInputToListNode final : public Node, public IValue<Platform::SharedList<T>>
{
public:
    MultiValueInputToListNode(Propagator::NodeGraph& nodeGraph, std::shared_ptr<ReactiveMultiInputValue<T>> inputs)
        : Node(nodeGraph), _inputs(std::move(inputs)), _value(Platform::MakeSharedList<T>({})), _subscriptions(*this)
    {
        _countSubscription = _inputs->ObserveCountChanged().Subscribe([this](int) { SetDirty(); });
    }

    Platform::SharedList<T> GetSilently() const override { return _value; }
    Platform::Notifier* Changes() override { return &_changes; }

    void Update() override
    {
        _subscriptions.Track([this] {
            std::vector<T> values;
            for (const auto& input : _inputs->Keys())
                values.push_back(GetValue(_subscriptions, input));
            _value = Platform::MakeSharedList(std::move(values));
        });
        _changes.Notify();
    }

    void Dispose() override
    {
        _countSubscription.Dispose();
        _changes.DropObservers();
        _subscriptions.Dispose();
        Node::Dispose();
    }

private:
    std::shared_ptr<ReactiveMultiInputValue<T>> _inputs;
    Platform::SharedList<T> _value;
    Platform::DisposableHandle _countSubscription;
    Platform::Notifier _changes;
    SmartObservableSubscriptions _subscriptions;
};

} // namespace Propagator
