#pragma once

#include "propagator/Priority.h"

#include <algorithm>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace Propagator
{

class Node;

// Assigns priority intervals to the elements of a group: each element has a slot, and the group's interval is split
// into as many steps as there are slots. Slot 0 stays empty, so that a group comes after the node that made it.
template <typename T>
class PriorityProviderBase
{
public:
    using Setter = std::function<void(const T& element, PriorityInterval interval)>;

    explicit PriorityProviderBase(Setter setPriorityInterval) : _setPriorityInterval(std::move(setPriorityInterval)) {}
    PriorityProviderBase(const PriorityProviderBase&) = delete;
    PriorityProviderBase& operator=(const PriorityProviderBase&) = delete;

    // Opens a new slot, or several.
    void Next() { Reserve(1); }
    void Reserve(int count) { _highestIndex += count; }

    void Add(int index, T element)
    {
        _elements.emplace_back(index, std::move(element));
        _highestIndex = std::max(_highestIndex, index);
    }
    // Adds the element to the highest slot.
    void Add(T element) { Add(_highestIndex, std::move(element)); }

    // Removes all elements from the provider. They keep the intervals that they have.
    void Clear() { _elements.clear(); }

    // An invalid interval is passed on as it is, which suspends the elements.
    void SetPriorityInterval(PriorityInterval interval)
    {
        if (_elements.empty())
            return;
        if (!interval.IsValid())
        {
            for (std::size_t i = 0; i < _elements.size(); ++i)
                _setPriorityInterval(_elements[i].second, interval);
            return;
        }
        const PriorityRange range = interval.CreateRangeWithCapacity(_highestIndex + 1);
        for (std::size_t i = 0; i < _elements.size(); ++i)
        {
            const int index = _elements[i].first;
            _setPriorityInterval(_elements[i].second, {range[index], range[index + 1]});
        }
    }

protected:
    ~PriorityProviderBase() = default;

private:
    Setter _setPriorityInterval;
    std::vector<std::pair<int, T>> _elements;
    int _highestIndex = 0;
};

// A scope guard that assigns a group's intervals at the end of the block that builds it, or when Dispose is called.
template <typename T>
class AutoPriorityProviderBase : public PriorityProviderBase<T>
{
public:
    AutoPriorityProviderBase(PriorityInterval interval, typename PriorityProviderBase<T>::Setter setPriorityInterval)
        : PriorityProviderBase<T>(std::move(setPriorityInterval)), _priorityInterval(interval)
    {}

    // Throws when the interval is too small for the group. During stack unwinding it does nothing, so the nodes that
    // were built so far get no interval and never run.
    ~AutoPriorityProviderBase() noexcept(false)
    {
        if (!_wasDisposed && std::uncaught_exceptions() == _failures)
            Dispose();
    }

    void Dispose()
    {
        _wasDisposed = true;
        this->SetPriorityInterval(_priorityInterval);
    }

private:
    PriorityInterval _priorityInterval;
    int _failures = std::uncaught_exceptions();
    bool _wasDisposed = false;
};

using NodePriorityProvider = PriorityProviderBase<std::shared_ptr<Node>>;

// For groups whose owner sets and changes their interval explicitly.
class PriorityProvider final : public NodePriorityProvider
{
public:
    PriorityProvider();
};

class AutoPriorityProvider final : public AutoPriorityProviderBase<std::shared_ptr<Node>>
{
public:
    explicit AutoPriorityProvider(PriorityInterval interval);
};

// Each of these adds a node and returns it. AddTo uses the highest slot, NextAndAddTo opens a new one, and
// ReserveAndAddTo opens `reserve` new slots and uses the last.
template <typename T>
std::shared_ptr<T> AddTo(std::shared_ptr<T> node, NodePriorityProvider& provider)
{
    provider.Add(node);
    return node;
}
template <typename T>
std::shared_ptr<T> NextAndAddTo(std::shared_ptr<T> node, NodePriorityProvider& provider)
{
    provider.Next();
    return AddTo(std::move(node), provider);
}
template <typename T>
std::shared_ptr<T> ReserveAndAddTo(std::shared_ptr<T> node, NodePriorityProvider& provider, int reserve)
{
    provider.Reserve(reserve);
    return AddTo(std::move(node), provider);
}

} // namespace Propagator
