#pragma once

#include "platform/scene/Component.h"
#include "views/binding/PropagatorGroupSource.h"

#include <memory>
#include <span>
#include <string_view>

namespace ZUB
{

// The variable groups with which paths begin, such as "player" in "player.name". The app sets them once, before the
// first view is built.
class RootPropagatorGroupSource final : public PropagatorGroupSource
{
public:
    struct Entry
    {
        std::string_view key;
        std::shared_ptr<PropagatorGroupSource> (*make)();
    };
    template <typename TGroup>
    static std::shared_ptr<PropagatorGroupSource> Make()
    {
        return std::make_shared<TGroup>();
    }

    // `groups` must outlive all views.
    static void SetGroups(std::span<const Entry> groups) { s_groups = groups; }

protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;

private:
    static inline std::span<const Entry> s_groups;
};

// Sits at the top of a view and resolves the paths that are bound below it (Bind.h). The view's presenter activates it
// with PresentData.
class DataSource : public Platform::Component, public Platform::IBindingVariableGroup, public IInjectDataNode
{
public:
    ~DataSource() override { _variableGroup.Dispose(); }

    bool TryGetValue(std::string_view key, std::shared_ptr<Platform::IBindingVariable>& variable) override
    {
        return _variableGroup.TryGetValue(key, variable);
    }
    void Inject(DataNode& dynamicNode) override { _variableGroup.Inject(dynamicNode); }

protected:
    void OnDestroy() override { _variableGroup.Dispose(); }

private:
    RootPropagatorGroupSource _variableGroup;
};

} // namespace ZUB
