#pragma once

#include "platform/base/Disposable.h"
#include "platform/container/Scope.h"
#include "platform/localization/BindingVariable.h"
#include "propagator/DynamicNode.h"

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace ZUB
{

// Where a view's variables find their models. It holds the screen that the view shows, and whatever the presenter adds,
// such as the friend of a row.
using DataScope = std::shared_ptr<Platform::Scope>;

// Made by the presenter for each showing of a view. Variables request from it the nodes that compute their values.
using DataNode = Propagator::DynamicNode<DataScope>;
using IInjectDataNode = Propagator::IInjectDynamicNode<DataScope>;

// Named values of the reactive graph, such as the "player" of "player.name". Each is made when it is first asked for,
// then shared by all who name it, and stays valid however often the view is shown again.
class PropagatorGroupSource : public Platform::IBindingVariable,
                              public Platform::IBindingVariableGroup,
                              public IInjectDataNode,
                              public Platform::IDisposable
{
public:
    // The group itself, so that a path leads on into it.
    Platform::BindingValue GetSourceValue(const Platform::Placeholder*) final { return this; }
    bool TryGetValue(std::string_view key, std::shared_ptr<Platform::IBindingVariable>& variable) final;

    void Inject(DataNode& dynamicNode) final;
    void Dispose() final;

protected:
    // A new variable, or null for a key that the group doesn't know. Never asked twice for the same one.
    virtual std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) = 0;

private:
    std::vector<std::pair<std::string, std::shared_ptr<Platform::IBindingVariable>>> _variables;
    std::weak_ptr<DataNode> _dynamicNode; // the latest
};

} // namespace ZUB
