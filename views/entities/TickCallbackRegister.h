#pragma once

#include <algorithm>
#include <vector>

namespace ZUB
{

class BattlerEntityViewElement;
class EntityView;

// One step of inverse kinematics: sets a target, or solves.
class IIKStep
{
public:
    virtual void Execute(BattlerEntityViewElement& element, EntityView& entityView, float weight) const = 0;

protected:
    ~IIKStep() = default;
};

// What has to wait until the whole tree has ticked: first the inverse kinematics of all, since battlers reach for each
// other, then what records or blends the final poses.
class TickCallbackRegister
{
public:
    // The steps run as often as the one wants who wants it most.
    void RequestIKIterations(int iterations) { _ikIterations = std::max(_ikIterations, iterations); }
    // Lower priorities go first, equal ones in the order of registration.
    void RegisterIKStep(
        int priority, const IIKStep& step, BattlerEntityViewElement& element, EntityView& entityView, float weight)
    {
        _ikCallbacks.push_back({priority, &step, &element, &entityView, weight});
    }
    // Calls a method of the view.
    template <auto Method, typename T>
    void RegisterAdvanceTickCallback(T& view)
    {
        _advanceTickCallbacks.push_back({&view, [](void* target) { (static_cast<T*>(target)->*Method)(); }});
    }

    void RunCallbacks()
    {
        RunIKCallbacks();
        RunAdvanceTickCallbacks();
    }
    void RunIKCallbacks();
    void RunAdvanceTickCallbacks();
    void Clear();

private:
    struct IKStepExecution
    {
        int priority;
        const IIKStep* step;
        BattlerEntityViewElement* element;
        EntityView* entityView;
        float weight;
    };
    struct AdvanceTickCallback
    {
        void* target;
        void (*call)(void* target);
    };

    int _ikIterations = 1;
    std::vector<IKStepExecution> _ikCallbacks;
    std::vector<AdvanceTickCallback> _advanceTickCallbacks;
};

} // namespace ZUB
