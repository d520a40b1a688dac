#include "propagator/PriorityProvider.h"

#include "propagator/Node.h"

namespace Propagator
{
namespace
{

void ChangePriority(const std::shared_ptr<Node>& node, PriorityInterval interval) { node->ChangePriority(interval); }

} // namespace

PriorityProvider::PriorityProvider() : NodePriorityProvider(ChangePriority) {}

AutoPriorityProvider::AutoPriorityProvider(PriorityInterval interval)
    : AutoPriorityProviderBase(interval, ChangePriority)
{}

} // namespace Propagator
