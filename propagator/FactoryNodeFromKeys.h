#pragma once

#include "propagator/IValue.h"
#include "propagator/ParentNode.h"

#include <functional>
#include <memory>
#include <set>
#include <vector>

namespace Propagator
{

// The element type of a list value; for a value map, the type of its keys.
template <typename Value>
using KeyOf = typename Value::ValueType::element_type::value_type;

// Keeps one child group for each distinct key of a list. The groups of removed keys are disposed first, then new ones
// are built in the order of the list.
template <typename TKey>
class FactoryNodeFromKeys final : public ParentNode
{
public:
    using Keys = std::shared_ptr<IValue<Platform::SharedList<TKey>>>;
    using Factory = std::function<void(NodeGroupComposer& composer, const TKey& key)>;

    FactoryNodeFromKeys(Propagator::NodeGraph& nodeGraph, Keys keys, Factory factory)
        : ParentNode(nodeGraph, {keys.get()}), _keys(std::move(keys)), _factory(std::move(factory))
    {}

    void Update() override
    {
        const auto list = _keys->GetSilently();
        const std::set<TKey> listed = list ? std::set<TKey>(list->begin(), list->end()) : std::set<TKey>();
        for (const TKey& key : std::vector(_childKeys))
            if (!listed.contains(key))
                Remove(key);

        if (!list)
            return;
        std::set<TKey> present(_childKeys.begin(), _childKeys.end());
        for (const TKey& key : *list)
        {
            if (IsDisposed())
                return;
            if (!present.insert(key).second)
                continue;
            AddChild([&](NodeGroupComposer& composer) { _factory(composer, key); });
            _childKeys.push_back(key);
        }
    }

    // Disposes the key's child group now and rebuilds it in the next run. Does nothing for a key without a group.
    void RecreateInstance(const TKey& key)
    {
        if (Remove(key))
            SetDirty();
    }

private:
    bool Remove(const TKey& key)
    {
        const auto found = std::find(_childKeys.begin(), _childKeys.end(), key);
        if (found == _childKeys.end() || IsDisposed())
            return false;
        const auto index = static_cast<std::size_t>(found - _childKeys.begin());
        _childKeys.erase(found);
        RemoveChild(index);
        return true;
    }

    Keys _keys;
    Factory _factory;
    std::vector<TKey> _childKeys; // one for each child, in the same order
};

} // namespace Propagator
