#pragma once

#include "propagator/Node.h"
#include "propagator/SmartObservableSubscriptions.h"

#include <functional>
#include <initializer_list>

namespace Propagator
{

// Runs its function in its first pass, then after each change of a listed dependency.
class FunctionNode final : public Node
{
public:
    FunctionNode(
        Propagator::NodeGraph& nodeGraph, std::function<void()> function,
        std::initializer_list<IObservable*> dependencies);

    void Update() override;
    void Dispose() override;

private:
    std::function<void()> _function;
    SmartObservableSubscriptions _subscriptions;
};

// Runs its function in its first pass, then after each change of a value that the last run read with GetValue.
class SmartFunctionNode final : public Node
{
public:
    using Function = std::function<void(SmartObservableSubscriptions& subscriptions)>;

    SmartFunctionNode(Propagator::NodeGraph& nodeGraph, Function function);

    void Update() override;
    void Dispose() override;

private:
    Function _function;
    SmartObservableSubscriptions _subscriptions;
};

} // namespace Propagator
