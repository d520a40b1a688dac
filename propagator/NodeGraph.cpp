#include "propagator/NodeGraph.h"

namespace Propagator
{

void NodeGraph::Propagate(bool includeDelayed)
{
    if (includeDelayed)
        while (Node* node = _delayed.TakeFirst())
            node->ResetDirtyAndUpdate();
    while (Node* node = _normal.TakeFirst())
        node->ResetDirtyAndUpdate();
}

} // namespace Propagator
