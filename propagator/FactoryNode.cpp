#include "propagator/FactoryNode.h"

#include "propagator/NodeGroupComposer.h"

namespace Propagator
{

FactoryNode::FactoryNode(Propagator::NodeGraph& nodeGraph, std::shared_ptr<IValue<int>> amount, Factory factory)
    : ParentNode(nodeGraph, {amount.get()}), _amount(std::move(amount)), _factory(std::move(factory))
{}

void FactoryNode::Update()
{
    const auto amount = static_cast<std::size_t>(std::max(_amount->GetSilently(), 0));
    while (ChildCount() > amount)
        RemoveChild(ChildCount() - 1);
    while (ChildCount() < amount && !IsDisposed())
        AddChild([&](NodeGroupComposer& composer) { _factory(composer, static_cast<int>(ChildCount())); });
}

ToggleFactoryNode::ToggleFactoryNode(
    Propagator::NodeGraph& nodeGraph, std::shared_ptr<IValue<bool>> key, Factory factory)
    : ParentNode(nodeGraph, {key.get()}), _key(std::move(key)), _factory(std::move(factory))
{}

void ToggleFactoryNode::Update()
{
    const bool isWanted = _key->GetSilently();
    if (isWanted && ChildCount() == 0)
        AddChild(_factory);
    else if (!isWanted && ChildCount() > 0)
        RemoveChild(0);
}

} // namespace Propagator
