#include "views/binding/PropagatorGroupSource.h"

namespace ZUB
{

bool PropagatorGroupSource::TryGetValue(std::string_view key, std::shared_ptr<Platform::IBindingVariable>& variable)
{
    for (const auto& [name, known] : _variables)
        if (name == key)
        {
            variable = known;
            return true;
        }

    variable = TryGetValueInternal(key);
    if (!variable)
        return false;
    _variables.emplace_back(key, variable);
    if (const auto dynamicNode = _dynamicNode.lock())
        if (auto* injected = dynamic_cast<IInjectDataNode*>(variable.get()))
            injected->Inject(*dynamicNode);
    return true;
}

void PropagatorGroupSource::Inject(DataNode& dynamicNode)
{
    _dynamicNode = dynamicNode.weak_from_this();
    for (const auto& [name, variable] : std::vector(_variables)) // a copy, because Inject may add variables
        if (auto* injected = dynamic_cast<IInjectDataNode*>(variable.get()))
            injected->Inject(dynamicNode);
}

void PropagatorGroupSource::Dispose()
{
    _dynamicNode.reset();
    for (const auto& [name, variable] : std::exchange(_variables, {}))
        if (auto* disposable = dynamic_cast<Platform::IDisposable*>(variable.get()))
            disposable->Dispose();
}

} // namespace ZUB
