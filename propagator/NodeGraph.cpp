#include "propagator/NodeGraph.h"

#include "platform/async/Failure.h"

namespace Propagator
{

void NodeGraph::Propagate(bool includeDelayed)
{
    std::exception_ptr firstFailure;
    if (includeDelayed)
        Run(_delayed, firstFailure);
    Run(_normal, firstFailure);
    if (firstFailure)
        std::rethrow_exception(firstFailure);
}

void NodeGraph::Run(DirtyQueue& queue, std::exception_ptr& firstFailure)
{
    for (bool isDone = false; !isDone;)
        try
        {
            while (Node* node = queue.TakeFirst())
                node->ResetDirtyAndUpdate();
            isDone = true;
        }
        catch (...)
        {
            if (!firstFailure)
                firstFailure = std::current_exception();
            else
                Platform::LogFailure("Another node failed", std::current_exception());
        }
}

} // namespace Propagator
