#pragma once

#include "platform/base/Text.h"
#include "platform/base/TypeName.h"
#include "views/entities/RollbackView.h"

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <type_traits>
#include <vector>

namespace ZUB
{

[[noreturn]] inline void FailChildType(const std::string& id, const std::string& suffix, const std::string& type)
{
    throw std::runtime_error(Platform::Format("Child view instance {0} {1} is not of type {2}", id, suffix, type));
}

// The children of a view, each identified by its instance id.
//
// On every tick, the view says which children it drives: these are controlled. A child that it no longer drives is
// released, and plays out on its own. A rollback restores both lists from the snapshot. Children that were created by
// the prediction become pending: they are reused if the same id is needed again in that frame, otherwise they were
// mispredicted, and fade out in real time. So a rollback rebuilds nothing, and nothing mispredicted disappears
// abruptly.
template <typename TChildViewBase, typename TSuffix>
class ChildViews
{
public:
    using Id = InstanceId<TSuffix>;
    using List = std::vector<TChildViewBase*>;

    // Ticks all children. The first callback drives the children of this tick and appends them to the output:
    //     tickAllControlled(List& outputControlledViews), preTickReleased(TChildViewBase& releasedChild)
    // Returns true while any child is left.
    template <typename TickControlled, typename PreTickReleased>
    bool Tick(
        TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister, const TickControlled& tickAllControlled,
        const PreTickReleased& preTickReleased)
    {
        _output.clear();
        tickAllControlled(_output);
        const std::size_t formerlyReleased = _released.size();
        std::erase_if(_controlled, [this](Child* child) {
            if (std::ranges::find(_output, child->view) != _output.end())
                return false;
            _released.push_back(child);
            return true;
        });
        for (std::size_t i = formerlyReleased; i < _released.size(); ++i)
            _released[i]->view->ReleaseControl();

        // Children are only destroyed on confirmed ticks, because after a predicted tick, a rollback might bring them
        // back.
        std::erase_if(_released, [&](Child* child) {
            preTickReleased(*child->view);
            const bool isAlive = child->view->Tick(tickInfo, tickCallbackRegister);
            if (isAlive || tickInfo.isPredicted)
                return false;
            Destroy(child);
            return true;
        });
        return HasAny();
    }

    void CreateSnapshot()
    {
        for (const auto* list : {&_controlled, &_released})
            for (Child* child : *list)
                child->view->CreateSnapshot();
        _snapshotControlled = _controlled;
        _snapshotReleased = _released;
    }

    void RollbackToSnapshot()
    {
        _mispredicted.insert(_mispredicted.end(), _pending.begin(), _pending.end());
        _pending.assign(_released.begin(), _released.end());
        _pending.insert(_pending.end(), _controlled.begin(), _controlled.end());
        for (Child* child : _pending)
            child->view->RollbackToSnapshot();
        _released = _snapshotReleased;
        _controlled = _snapshotControlled;
        std::erase_if(_pending, [this](Child* child) { return Has(_released, child) || Has(_controlled, child); });
    }

    bool CompleteFrame(float realDeltaTime)
    {
        _mispredicted.insert(_mispredicted.end(), _pending.begin(), _pending.end());
        _pending.clear();
        for (const auto* list : {&_controlled, &_released})
            for (Child* child : *list)
                child->view->CompleteFrame(realDeltaTime);
        std::erase_if(_mispredicted, [&](Child* child) {
            if (child->view->CompleteFrame(realDeltaTime))
                return false;
            Destroy(child);
            return true;
        });
        return HasAny();
    }

    // Both phases of destruction, for all children, including mispredicted ones that no other code knows of.
    void OnWillDestroy()
    {
        for (const auto& child : _all)
            child->view->OnWillDestroy();
    }
    void DestroyInternal()
    {
        for (const auto& child : _all)
            child->view->DestroyInternal();
        for (auto* list :
             {&_controlled, &_released, &_pending, &_mispredicted, &_snapshotControlled, &_snapshotReleased})
            list->clear();
        _all.clear();
    }

    // The first controlled child with the id, or null.
    template <typename TChildView>
    TChildView* TryGetChildView(const Id& instanceId) const
    {
        Child* child = Find(_controlled, instanceId);
        return child ? &As<TChildView>(*child) : nullptr;
    }

    // Reuses the pending child with this id, or calls createChildView(instanceId), which may return null. A reused
    // child counts as new, too.
    template <typename TChildView, typename Create>
    TChildView* CreateOrRecreateChildView(const Id& instanceId, const Create& createChildView)
    {
        if (Child* child = Find(_pending, instanceId))
        {
            std::erase(_pending, child);
            _controlled.push_back(child);
            return &As<TChildView>(*child);
        }
        TChildView* view = createChildView(instanceId);
        if (view)
            _controlled.push_back(_all.emplace_back(std::make_unique<Child>(instanceId, view)).get());
        return view;
    }

    template <typename TChildView, typename Create>
    TChildView* GetOrCreateChildView(const Id& instanceId, const Create& createChildView, bool& existingInstance)
    {
        TChildView* view = TryGetChildView<TChildView>(instanceId);
        existingInstance = view != nullptr;
        return view ? view : CreateOrRecreateChildView<TChildView>(instanceId, createChildView);
    }

    bool HasAny() const { return !_controlled.empty() || !_released.empty() || !_mispredicted.empty(); }

private:
    struct Child
    {
        Id instanceId;
        TChildViewBase* view;
    };

    static bool Has(const std::vector<Child*>& list, Child* child)
    {
        return std::ranges::find(list, child) != list.end();
    }

    static Child* Find(const std::vector<Child*>& list, const Id& instanceId)
    {
        const auto found = std::ranges::find(list, instanceId, &Child::instanceId);
        return found == list.end() ? nullptr : *found;
    }

    template <typename TChildView>
    static TChildView& As(const Child& child)
    {
        if constexpr (std::is_same_v<TChildView, TChildViewBase>)
            return *child.view;
        else if (auto* view = dynamic_cast<TChildView*>(child.view))
            return *view;
        if constexpr (std::is_same_v<TSuffix, int>)
            FailChildType(
                child.instanceId.id, std::to_string(child.instanceId.suffix), Platform::TypeName<TChildView>());
        else
            FailChildType(child.instanceId.id, child.instanceId.suffix, Platform::TypeName<TChildView>());
    }

    void Destroy(Child* child)
    {
        child->view->Destroy();
        std::erase(_snapshotControlled, child);
        std::erase(_snapshotReleased, child);
        std::erase_if(_all, [child](const auto& one) { return one.get() == child; });
    }

    std::vector<std::unique_ptr<Child>> _all;
    std::vector<Child*> _controlled;
    std::vector<Child*> _released;
    std::vector<Child*> _pending;
    std::vector<Child*> _mispredicted;
    std::vector<Child*> _snapshotControlled;
    std::vector<Child*> _snapshotReleased;
    List _output;
};

} // namespace ZUB
