#pragma once

#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"

namespace Platform
{
class Scope;
}

namespace ZUB
{

// How many of a list's rows there are by now. They are made a few in each frame, so that a long list doesn't hold up
// the slide in which it arrives.
SharedValue<int>
FewAtATime(Propagator::NodeGroupComposer& composer, const SharedValue<int>& count, Platform::Scope& resolver);

} // namespace ZUB
