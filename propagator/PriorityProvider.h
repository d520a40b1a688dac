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

// Gives the elements of a group their places: each takes a slot, and an interval is cut into as many steps as there are
// slots. Slot 0 stays empty, so that a group comes after the node that made it.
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
    // Into the highest slot.
    void Add(T element) { Add(_highestIndex, std::move(element)); }

    // Lets go of the elements. They stay where they are.
    void Clear() { _elements.clear(); }

    // An interval that isn't valid is handed on as it is.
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

// Places a group that is built inside one block: at the block's end, or whenever Dispose is called.
template <typename T>
class AutoPriorityProviderBase : public PriorityProviderBase<T>
{
public:
    AutoPriorityProviderBase(PriorityInterval interval, typename PriorityProviderBase<T>::Setter setPriorityInterval)
        : PriorityProviderBase<T>(std::move(setPriorityInterval)), _priorityInterval(interval)
    {}

    // Throws when the interval is too small for the group, except while another failure ends the block: then what was
    // built so far stays unplaced.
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

// For groups that are placed, and placed again, by their owner.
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

// Put a node into the highest slot, into a new one, or this many slots further, and hand it back.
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
