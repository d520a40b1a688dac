#pragma once

#include "platform/reactive/ReactiveProperty.h"
#include "propagator/ConstantValue.h"
#include "propagator/IValue.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/ParentNode.h"

#include <functional>
#include <memory>
#include <set>
#include <vector>

namespace Propagator
{

// Builds a node group that can delay its disposal, such as for an exit animation. `shouldDispose` turns true when the
// key is gone. The group is disposed once the returned value is true, or at once if the factory returns null.
template <typename TKey>
using DelayedDisposalFactoryDelegate = std::function<std::shared_ptr<IValue<bool>>(
    NodeGroupComposer& composer, const std::shared_ptr<IValue<bool>>& shouldDispose, const TKey& key)>;

// Like FactoryNodeFromKeys, but a child whose key is gone stays until it is ready to be disposed. If the key comes back
// before that, the child is kept.
template <typename TKey>
class DelayedDisposalFactoryNodeFromKeys final : public ParentNode
{
public:
    using Keys = std::shared_ptr<IValue<Platform::SharedList<TKey>>>;
    using Factory = DelayedDisposalFactoryDelegate<TKey>;

    DelayedDisposalFactoryNodeFromKeys(Propagator::NodeGraph& nodeGraph, Keys keys, Factory factory)
        : ParentNode(nodeGraph, {keys.get()}), _keys(std::move(keys)), _factory(std::move(factory))
    {}

    void Update() override
    {
        const auto list = _keys->GetSilently();
        const std::set<TKey> listed = list ? std::set<TKey>(list->begin(), list->end()) : std::set<TKey>();

        std::set<TKey> present;
        std::vector<TKey> ended;
        for (const Child& child : _childData)
        {
            const bool isMissing = !listed.contains(child.key);
            child.shouldDispose->SetValue(isMissing);
            if (isMissing && child.readyToDispose->GetSilently())
                ended.push_back(child.key);
            else
                present.insert(child.key);
        }
        for (const TKey& key : ended)
            Remove(key);

        if (list)
            for (const TKey& key : *list)
                if (present.insert(key).second && !IsDisposed())
                    Add(key);
    }

private:
    struct Child
    {
        TKey key;
        std::shared_ptr<Platform::ReactiveProperty<bool>> shouldDispose;
        std::shared_ptr<IValue<bool>> readyToDispose;
        Platform::Observation readiness;
    };

    void Add(const TKey& key)
    {
        Child child{key};
        AddChild([&](NodeGroupComposer& composer) {
            child.shouldDispose = composer.ReactiveProperty(false);
            child.readyToDispose = _factory(composer, composer.Convert(child.shouldDispose), key);
        });
        if (!child.readyToDispose)
            child.readyToDispose = ConstantValue::True();
        if (Platform::Notifier* changes = child.readyToDispose->Changes())
            child.readiness = Platform::Observation(*changes, *this);
        _childData.push_back(std::move(child));
    }

    void Remove(const TKey& key)
    {
        const auto found =
            std::find_if(_childData.begin(), _childData.end(), [&](const Child& child) { return child.key == key; });
        if (found == _childData.end() || IsDisposed())
            return;
        const auto index = static_cast<std::size_t>(found - _childData.begin());
        _childData.erase(found);
        RemoveChild(index);
    }

    Keys _keys;
    Factory _factory;
    std::vector<Child> _childData; // parallel to the child groups of ParentNode
};

} // namespace Propagator
