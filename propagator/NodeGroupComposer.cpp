#include "propagator/NodeGroupComposer.h"

namespace Propagator
{

void NodeGroupComposer::PlaceNode(std::shared_ptr<Node> node)
{
    _disposableObjects.Add(node);
    if (_opensSlots)
        _priorityProvider.Next();
    _priorityProvider.Add(std::move(node));
}

} // namespace Propagator
