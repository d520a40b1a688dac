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

// The scope in which a view's variables find their models. It contains the screen that the view shows, and whatever the
// presenter adds, such as the friend that a row shows.
using DataScope = std::shared_ptr<Platform::Scope>;

// Creates the reactive nodes that compute the variables' values, when the variables request them. Each time the view is
// shown, the presenter makes a new DataNode.
using DataNode = Propagator::DynamicNode<DataScope>;
using IInjectDataNode = Propagator::IInjectDynamicNode<DataScope>;

// A group of variables that follow values of the reactive graph, such as the "player" of "player.name". Each variable
// is created on first use and shared by all bindings. It stays valid when the view is hidden and shown again.
class PropagatorGroupSource : public Platform::IBindingVariable,
                              public Platform::IBindingVariableGroup,
                              public IInjectDataNode,
                              public Platform::IDisposable
{
public:
    // The group itself, so that a path can continue with one of its variables.
    Platform::BindingValue GetSourceValue(const Platform::Placeholder*) final { return this; }
    bool TryGetValue(std::string_view key, std::shared_ptr<Platform::IBindingVariable>& variable) final;

    void Inject(DataNode& dynamicNode) final;
    void Dispose() final;

protected:
    // Creates the variable for a key, or returns null if the key is unknown. Called only once for each variable.
    virtual std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) = 0;

private:
    std::vector<std::pair<std::string, std::shared_ptr<Platform::IBindingVariable>>> _variables;
    std::weak_ptr<DataNode> _dynamicNode; // from the latest Inject
};

} // namespace ZUB
