#pragma once

#include <algorithm>
#include <vector>

namespace ZUB
{

class BattlerEntityViewElement;
class EntityView;

// One step of inverse kinematics: sets a target or runs the solver.
class IIKStep
{
public:
    virtual void Execute(BattlerEntityViewElement& element, EntityView& entityView, float weight) const = 0;

protected:
    ~IIKStep() = default;
};

// Callbacks that run once the whole tree has ticked. The IK steps of all battlers run first, because battlers reach for
// each other. Pose callbacks then blend or change the poses, and advance-tick callbacks show and record the result.
class TickCallbackRegister
{
public:
    // All IK steps are repeated; the highest number requested in a tick counts.
    void RequestIKIterations(int iterations) { _ikIterations = std::max(_ikIterations, iterations); }
    // Lower priorities go first, equal ones in the order of registration.
    void RegisterIKStep(
        int priority, const IIKStep& step, BattlerEntityViewElement& element, EntityView& entityView, float weight)
    {
        _ikCallbacks.push_back({priority, &step, &element, &entityView, weight});
    }
    // Both functions register a method of the view. All pose callbacks run before the advance-tick callbacks.
    template <auto Method, typename T>
    void RegisterPoseCallback(T& view)
    {
        _poseCallbacks.push_back({&view, [](void* target) { (static_cast<T*>(target)->*Method)(); }});
    }
    template <auto Method, typename T>
    void RegisterAdvanceTickCallback(T& view)
    {
        _advanceTickCallbacks.push_back({&view, [](void* target) { (static_cast<T*>(target)->*Method)(); }});
    }

    void RunCallbacks()
    {
        RunIKCallbacks();
        for (const std::vector<Callback>* callbacks : {&_poseCallbacks, &_advanceTickCallbacks})
            for (const Callback& callback : *callbacks)
                callback.call(callback.target);
    }
    void RunIKCallbacks();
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
    struct Callback
    {
        void* target;
        void (*call)(void* target);
    };

    int _ikIterations = 1;
    std::vector<IKStepExecution> _ikCallbacks;
    std::vector<Callback> _poseCallbacks;
    std::vector<Callback> _advanceTickCallbacks;
};

} // namespace ZUB
