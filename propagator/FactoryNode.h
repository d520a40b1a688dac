#pragma once

#include "propagator/IValue.h"
#include "propagator/ParentNode.h"

#include <functional>
#include <memory>
#include <optional>
#include <tuple>

namespace Propagator
{

// Keeps one child group for each index below a value. Groups are added and removed at the end of the list, so that the
// others keep their index.
class FactoryNode final : public ParentNode
{
public:
    using Factory = std::function<void(NodeGroupComposer& composer, int index)>;

    FactoryNode(Propagator::NodeGraph& nodeGraph, std::shared_ptr<IValue<int>> amount, Factory factory);

    void Update() override;

private:
    std::shared_ptr<IValue<int>> _amount;
    Factory _factory;
};

// Keeps one child group while a value is true.
class ToggleFactoryNode final : public ParentNode
{
public:
    using Factory = std::function<void(NodeGroupComposer& composer)>;

    ToggleFactoryNode(Propagator::NodeGraph& nodeGraph, std::shared_ptr<IValue<bool>> key, Factory factory);

    void Update() override;

private:
    std::shared_ptr<IValue<bool>> _key;
    Factory _factory;
};

// Keeps one child group for the current values of its keys. When a key changes, the old group is disposed before the
// new one is built.
template <typename... TKeys>
class SingleFactoryNode final : public ParentNode
{
public:
    using Factory = std::function<void(NodeGroupComposer& composer, const TKeys&... keys)>;

    SingleFactoryNode(Propagator::NodeGraph& nodeGraph, std::shared_ptr<IValue<TKeys>>... keys, Factory factory)
        : ParentNode(nodeGraph, {keys.get()...}), _keys(std::move(keys)...), _factory(std::move(factory))
    {}

    void Update() override
    {
        auto values =
            std::apply([](const auto&... keys) { return std::tuple<TKeys...>(keys->GetSilently()...); }, _keys);
        if (_values == values)
            return;
        _values = std::move(values);
        if (ChildCount() > 0)
            RemoveChild(0);
        if (IsDisposed())
            return;
        AddChild([this](NodeGroupComposer& composer) {
            std::apply([&](const TKeys&... keys) { _factory(composer, keys...); }, *_values);
        });
    }

private:
    std::tuple<std::shared_ptr<IValue<TKeys>>...> _keys;
    Factory _factory;
    std::optional<std::tuple<TKeys...>> _values; // empty before the first run
};

} // namespace Propagator
